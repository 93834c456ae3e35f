#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

struct PlayerAutoPlayInfo;
struct PlayerSpeedUpInfo;

// The auto-play and speed-up buttons of a battle.
class AutoPlayAndSpeedUpUI_R58 : public Component {
    COMPONENT(AutoPlayAndSpeedUpUI_R58, Component)
public:
    ENUM_IN_CLASS(DisplayType, Battle = 0, Prematch, Intro)
    // Their bodies, found by touches on the battle's screen, and the icons that lie on them.
    static constexpr std::string_view AUTOPLAY_SPRITE_NAME = "Autoplay_Sprite2D", SPEEDUP_SPRITE_NAME = "Speedup_Sprite2D";
    static constexpr std::string_view AUTOPLAY_ICON_NAME = "AutoPlayUI_R58_IconButton", SPEEDUP_ICON_NAME = "SpeedUpUI_R58_IconButton";

    void SetUpForAutoplay(const Ptr<PlayerAutoPlayInfo>& info, DisplayType display);
    void SetUpForSpeedup(const Ptr<PlayerSpeedUpInfo>& info, DisplayType display);
    void OnClickButton();
    void TurnOnOffCollider(bool on);
    void Shake();
    void CallAutoPlayLogic(bool isInit); // has the server play, or stop it
};
