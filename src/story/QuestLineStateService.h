#pragma once

#include "story/QuestLineProvider.h"

#include <vector>

namespace Vantor {

// Tells which steps of the quest line are finished. Finished steps do not run again at level start. Instead, each service asks here for the
// finished steps that concern it, and restores their effects.
class QuestLineStateService final : public Owner, public IService {
public:
    template <class T> struct Found {
        const T& Config;
        bool IsDone;
    };

    // Chapters in order; in each its pre-quests, quests and post-quests; in each of these main, pre and post steps.
    template <class T> std::vector<Found<T>> FindOrderedSegments() const {
        std::vector<Found<T>> found;
        EachSegment([&](const OneOf<ISegmentConfig>& segment, bool isDone) {
            if (const T* config = segment.As<T>()) found.push_back({*config, isDone});
        });
        return found;
    }

    template <class T> std::vector<const T*> FindDone() const {
        std::vector<const T*> done;
        for (const Found<T>& found : FindOrderedSegments<T>())
            if (found.IsDone) done.push_back(&found.Config);
        return done;
    }

    // If the line has no step of this kind, IsAnyDone is false and AreAllDone is true.
    template <class T> bool IsAnyDone() const { return !FindDone<T>().empty(); }

    template <class T> bool AreAllDone() const { return std::ranges::all_of(FindOrderedSegments<T>(), &Found<T>::IsDone); }

private:
    void EachSegment(const Function<void(const OneOf<ISegmentConfig>& segment, bool isDone)>& see) const;

    Uses<IQuestLineProvider> _provider;
};

} // namespace Vantor
