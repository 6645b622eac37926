/*
 * Clones a world text for the given type one unit above the position and hands its whole life to
 * tweens and a delayed destruction, so the caller has nothing to clean up. Check makes sure that
 * there is a prefab for each type, which ShowText relies on.
 */
#include "units/feedback/SimpleCharacterFlyingText.h"

#include "core/utility/Fading.h"
#include "platform/content/Content.h"
#include "platform/view/Renderers.h"

namespace Vantor {

void SimpleCharacterFlyingText::ShowText(Vector3 position, std::string_view message) const {
    constexpr float Height = 2, Rise = 1.5f, FadesAfter = 1, Fade = 0.5f, Life = 2; // m, s
    auto& text = Clone(*Content::Only<FlyingTextAssets>().Elements.Get(_flyingType), Pose{position + WorldUp});
    Object& object = text.GetObject();
    text.Text = message;
    float longer = 0;
    if (_flyingType == FlyingType::Bonus) { // it springs up
        // The prefab's own scale is read before it is reduced, because both springs must end at
        // it.
        Vector3 scale = object.LocalScale();
        object.SetLocalScale(scale * 0.25f);
        ScaleTo(object, scale, 0.7f, Axes(AxisX | AxisZ)).With(Ease::OutBack);
        ScaleTo(object, scale, 1, AxisY).With(Ease::OutElastic, 2.3f, 0.5f);
        longer = 0.5f;
    }
    MoveTo(object, position + WorldUp * (1 + Height), Rise + longer);
    // The fade ends together with the rise: at 1 + 0.5 = 1.5 s, or at 2 s for a bonus. The object
    // goes half a second later.
    FadeTo(object, 0, Fade).Delayed(FadesAfter + longer);
    object.Destroy(Life + longer);
}

void Check(const FlyingTextAssets& assets, Problems& problems) {
    for (FlyingType type : {FlyingType::Normal, FlyingType::Error, FlyingType::Reload, FlyingType::Bonus})
        if (!assets.Elements.Find(type)) problems.Add("Elements", "needs one of each type");
}

} // namespace Vantor
