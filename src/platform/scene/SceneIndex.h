#pragma once

#include "platform/scene/Object.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Vantor::Platform {

// An index of a scene's components by class, base or interface, in hierarchy order. The tree is walked again only when a
// query asks for a class of which a component was added, removed or moved since.
class SceneIndex {
public:
    explicit SceneIndex(const LentList<Object>& roots) : _roots(roots) {}

    template <class T> std::span<T* const> Find(Inactive inactive);

    void NoteChange(const ComponentKind& kind) { Stamp(_changed, kind.Number); }

    void NoteSwitch(const ComponentKind& kind) { Stamp(_switched, kind.Number); }

private:
    struct Question {
        int Number;
        bool (*MayBe)(int kind); // true for a class that has not been checked yet
        bool (*Is)(Component* part);
    };

    struct Answer {
        virtual ~Answer() = default;
        std::vector<Component*> Parts;
        uint32_t At = 0, ActiveAt = 0; // the change counts that this answer reflects
    };

    template <class T> struct AnswerOf : Answer {
        LentList<T> All, Active;
    };

    struct Place {
        Component* Part;
        uint32_t Order;
    };

    static int NextQuestion();
    void Stamp(std::vector<uint32_t>& stamps, int kind);
    static bool HasChanged(const std::vector<uint32_t>& stamps, uint32_t since, const Question& question);
    bool Renew(Answer& answer, const Question& question); // false if it was up to date
    bool RenewActive(Answer& answer, const Question& question);
    void Walk(const Object& object);

    const LentList<Object>& _roots;
    std::vector<uint32_t> _changed, _switched; // by kind: when one was last added, removed or moved; last switched
    uint32_t _now = 1; // counts the changes
    std::vector<std::vector<Place>> _places; // by kind, as of the last walk
    uint32_t _walkedAt = 0, _order = 0;
    std::vector<Place> _found;
    std::vector<std::unique_ptr<Answer>> _answers; // by question
};

template <class T> std::span<T* const> SceneIndex::Find(Inactive inactive) {
    static const Question question{NextQuestion(), Casts<T>::MayBe, [](Component* part) { return Casts<T>::To(part) != nullptr; }};
    if (_answers.size() <= static_cast<size_t>(question.Number)) _answers.resize(question.Number + 1);
    std::unique_ptr<Answer>& slot = _answers[question.Number];
    if (!slot) slot = std::make_unique<AnswerOf<T>>();
    auto& answer = static_cast<AnswerOf<T>&>(*slot);

    if (Renew(answer, question)) {
        answer.All.Clear();
        for (Component* part : answer.Parts) answer.All.Add(Casts<T>::To(part));
    }
    if (inactive == Inactive::Include) return answer.All.Lend();
    if (RenewActive(answer, question)) {
        answer.Active.Clear();
        for (Component* part : answer.Parts) {
            if (part->IsActiveInTree()) answer.Active.Add(Casts<T>::To(part));
        }
    }
    return answer.Active.Lend();
}

} // namespace Vantor::Platform
