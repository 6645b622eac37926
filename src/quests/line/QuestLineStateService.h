#pragma once

#include "quests/line/QuestLineProvider.h"

namespace Vantor {

// Tells which steps of the line are passed. A passed step isn't run again when a level starts: the services that it changed ask here for
// the steps of their kind and bring the world into the state that these left behind.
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

    // Two gates that differ for a line without any such step: the first stays closed, the second stands open.
    template <class T> bool IsAnyDone() const { return !FindDone<T>().empty(); }

    template <class T> bool AreAllDone() const { return std::ranges::all_of(FindOrderedSegments<T>(), &Found<T>::IsDone); }

private:
    void EachSegment(const std::function<void(const OneOf<ISegmentConfig>& segment, bool isDone)>& see) const;

    Uses<IQuestLineProvider> _provider;
};

} // namespace Vantor
