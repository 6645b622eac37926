/*
 * Splits the trees of a part into a flat list of objects, switches these off and lets them be
 * switched by index later. OnPrepared takes a depth for each tree from FindDepth, lets Collect
 * gather down to it, and fills the list that SetActive works on.
 */
#include "world/streaming/SceneRootsProvider.h"

#include "platform/scene/Scenes.h"

namespace Vantor {

namespace {

constexpr int EnoughObjects = 20; // a tree is split at deeper levels until it gives this many objects

std::vector<Object*> RootsOf(ISceneRootHost& host) {
    std::vector<Object*> roots;
    host.AddSceneRoots(roots);
    return roots;
}

int CountActive(const Object& object, int depth) {
    if (!object.IsActiveSelf()) return 0;
    if (auto* host = object.Find<ISceneRootHost>()) return static_cast<int>(RootsOf(*host).size()) + 1;
    int count = 1;
    if (depth > 0) {
        for (const Object* child : object.Children()) count += CountActive(*child, depth - 1);
    }
    return count;
}

// An active root with 4 children of 6 children each counts 1, 5, then 29, so the depth is 2. A
// level that adds nothing ends the search, which also covers an inactive root with its count of 0.
int FindDepth(const Object& root) {
    int depth = 0;
    for (int count = CountActive(root, 0); count < EnoughObjects; ++depth) {
        int deeper = CountActive(root, depth + 1);
        if (deeper == count) break;
        count = deeper;
    }
    return depth;
}

void Collect(Object& object, int depth, std::vector<Object*>& into) {
    if (!object.IsActiveSelf()) return;
    if (auto* host = object.Find<ISceneRootHost>()) return host->AddSceneRoots(into);
    into.push_back(&object);
    if (depth == 0) return;
    for (Object* child : object.Children()) Collect(*child, depth - 1, into);
}

} // namespace

void SceneRootsProvider::SetActive(int rootIndex, bool isActive) {
    if (Object* root = _roots[rootIndex].Get()) root->SetActive(isActive);
}

void SceneRootsProvider::OnPrepared() {
    std::vector<Object*> found;
    for (Object* root : GetObject().GetScene().Roots()) {
        if (root != &GetObject()) Collect(*root, FindDepth(*root), found);
    }
    // This waits until all trees are collected, because CountActive and Collect pass over objects
    // that are switched off.
    for (Object* root : found) root->SetActive(false);
    _roots.assign(found.begin(), found.end());
}

} // namespace Vantor
