/*
 * Colors an image over the map anew in each frame while the police are alarmed. The color follows
 * from the level's clock alone, so whoever asks IsRed in the same frame gets the same answer.
 */
#pragma once

#include "city_life/police/PoliceSystem.h"
#include "core/Core.h"
#include "core/services/Services.h"
#include "platform/time/Clock.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// Flashes red and blue over the minimap while the police alarm is on.
class UIMinimapPoliceOverpaint final : public Component {
public:
    // With a period of 0.25 s, a time of 0.6 s gives 2.4, cut to 2, which is even and so red; 0.3
    // s gives 1, which is blue.
    bool IsRed() const { return static_cast<int64_t>(Clock::LevelTime() / _switchPeriod) % 2 == 0; }

    void ShowAlarm(bool isAlarmed) {
        _image->SetEnabled(isAlarmed);
        if (isAlarmed) _image->SetColor(IsRed() ? _red : _blue);
    }

    void OnPrepared() override { ShowAlarm(false); }

    void OnFrame() override {
        if (const auto* police = Services::TryGet<PoliceSystem>()) ShowAlarm(police->Alarmed());
    }

    static void Describe(Describer<UIMinimapPoliceOverpaint>& type) {
        using View = UIMinimapPoliceOverpaint;
        type.Fields<&View::_image, &View::_red, &View::_blue, &View::_switchPeriod>();
    }

private:
    Ref<Image> _image;
    Color _red, _blue;
    float _switchPeriod = 0.25f; // s
};

} // namespace Vantor
