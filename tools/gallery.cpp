/*
 * Clones the named templates onto one canvas, lets the UI run for a while and saves a picture of
 * it. main loads the content, sets up camera, canvas and a plain backdrop, and leaves the layout
 * in rows to Arrange. Problems in the content are printed and make the exit code 1, but the
 * picture is still drawn.
 */
#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/data/Files.h"
#include "platform/device/Window.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"
#include "platform/ui/Graphic.h"
#include "platform/view/Environment.h"
#include "playtest/Kinds.h"

#include <cstdio>

// Draws templates of the UI as the game would show them, side by side:
//     build/release/gallery picture.png button_green slider window

using namespace Vantor;

static void Arrange(Object& canvas, std::span<char*> names) {
    constexpr float Gap = 30;
    Vector2 size = canvas.Get<Canvas>().Size(), at(Gap);
    float rowHeight = 0;
    for (char* name : names) {
        Object& shown = Clone(Content::Get<Object>(name), &canvas);
        shown.SetActive(true); // also a view that hides until it is asked for
        auto& place = shown.Get<Rectangle>();
        if (place.AnchorMin() != place.AnchorMax()) continue; // covers the screen
        // Starts a new row when the right edge would be crossed. On a canvas 1000 wide, an item of
        // 500 fits at 30; the next would need 560 + 500 + 30 and wraps.
        if (at.x + place.Size().x + Gap > size.x) at = {Gap, at.y + rowHeight + Gap}, rowHeight = 0;
        place.SetPivot(Vector2(0.5f));
        place.SetAnchors({0, 1}, {0, 1});
        // The anchor is the top left corner and y points up, so the downward count is negated.
        // Half the size is added because the pivot is the centre.
        place.SetAnchoredPosition({at.x + place.Size().x / 2, -at.y - place.Size().y / 2});
        at.x += place.Size().x + Gap;
        rowHeight = std::max(rowHeight, place.Size().y);
    }
}

int main(int count, char** arguments) {
    if (count < 3) return std::fprintf(stderr, "gallery picture.png template...\n"), 1;
    AddAllKinds();
    // With a fixed step, the 30 frames below cover the same time on a slow machine as on a fast
    // one.
    Clock::UseFixedDelta();
    Problems problems = Content::Load("content");
    for (const std::string& text : problems.Texts()) std::fprintf(stderr, "%s\n", text.c_str());

    Object& eye = Object::Create("eye");
    Object& back = Object::Create("canvas");
    back.Add<Canvas>().SetCamera(eye.Add<Camera>());
    Object& street = Object::Create("street", &back);
    street.Get<Rectangle>().Stretch();
    street.Add<Image>().SetColor({0.42f, 0.46f, 0.55f, 1});
    Arrange(back, std::span(arguments, size_t(count)).subspan(2));
    for (int i = 0; i < 30; ++i) App::RunFrame();
    Drawing::SaveScreenshot(arguments[1]);
    return problems.Texts().empty() ? 0 : 1;
}
