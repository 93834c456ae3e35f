#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Sprite;
class Text;
class UITweenController;
struct PlayerAutoPlayInfo;
struct PlayerSpeedUpInfo;

// One button that has two uses: it lets the battle play by itself, or makes it faster. It stands in the battle, on the screens
// before it, and in the intro, where it only shows.
class AutoPlayAndSpeedUpUI_R58 : public Component {
    COMPONENT(AutoPlayAndSpeedUpUI_R58, Component)
public:
    ENUM_IN_CLASS(UIType, AutoPlay = 0, SpeedUp)
    ENUM_IN_CLASS(DisplayType, Battle = 0, Prematch, Intro)
    // Names that tutorials look for, and the display of the battle for the hit areas.
    static constexpr std::string_view AUTOPLAY_SPRITE_NAME = "Autoplay_Sprite2D", SPEEDUP_SPRITE_NAME = "Speedup_Sprite2D";
    static constexpr std::string_view AUTOPLAY_ICON_NAME = "AutoPlayUI_R58_IconButton", SPEEDUP_ICON_NAME = "SpeedUpUI_R58_IconButton";

    void SetUpForAutoplay(const Ptr<PlayerAutoPlayInfo>& info, DisplayType display);
    void SetUpForSpeedup(const Ptr<PlayerSpeedUpInfo>& info, DisplayType display);
    static float CalculateSpeedUpValue(); // with which a battle begins

    void OnClickButton();
    void TurnOnOffCollider(bool active); // from the next frame on: without its hit area it is a button like any other
    void Shake();                        // the player has touched what auto-play does now
    void CallAutoPlayLogic(bool isInit); // `isInit`: as it is; otherwise switched
    void CallSpeedUpLogic(bool isInit);
    void DisplayAutoPlayMessage();
    void HideAutoPlayMessage();

    void OnDestroyed() override;

    Ref<Button> mainButton;
    Ref<SceneObject> buttonCollider; // the hit area in a battle, which no lock of the input covers
    Ref<SceneObject> lockIcon;
    Ref<Text> statusTxt, autoplayMess;
    Ref<UITweenController> showAutoplayMess, hideAutoplayMess;
    Ptr<Sprite> inactiveSpr, speedActiveSpr, autoActiveSpr;
    Ref<SceneObject> tooltipHolder, glow;
    Ref<Animator> animShaking, animPress;
    UIType currentType = UIType::AutoPlay;
    DisplayType displayType = DisplayType::Battle;
    float curSpeed = 1;
    Ptr<PlayerAutoPlayInfo> autoPlayInfo;
    Ptr<PlayerSpeedUpInfo> speedUpInfo;
    bool isAutoPlay = false;

private:
    void Populate(UIType type, DisplayType display);
    void PopulateSpeed();
    void PopulateAutoPlay();
    void ClickSpeed();
    void ClickAutoPlay();
    float GetNextSpeedAmount() const;
    bool IsUnlocked() const;
    void ShowSpeed();
    void UpdateButtonFrame();
    void ShowTooltip(const std::string& text);
    void WaitForTurn();
    void ActionAfterSwitchTurn(int side);
    Routine IE_WaitToSetButtonState(bool active);

    int64_t m_readyAt = 0;   // s of the server's clock, before which no other press counts
    bool isAutoReady = true; // the first turn has begun, or auto-play was on from the start
    RoutineHandle m_wait;
};
