#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

#include <array>
#include <optional>

class Animator;
class Button;
class HealthBarNotch;
class HealthBarNotchIcon;
class Image;
class PlayerState;
class Text;
class UITweenController;
class WrestlerItem;

// One combatant on the display of a battle: face, name, health, shield and which moves are ready. A tap tells more.
class HeroPortraitScript : public Component {
    COMPONENT(HeroPortraitScript, Component)
public:
    void Init(int allPlayersIndex, std::optional<bool> isPartner = {});
    bool SetHealth(int currentHP, int maxHP, bool playDamageAnimation); // whether it has lost health
    void UpdateShieldProgressBar(bool playShieldAnimation);
    void UpdateShieldProgressBar(float progress);
    void UpdateHPBar();
    void UpdateAbilityIcon(int slot, bool immediate);
    void SetupNotches();
    void ClearNotches();
    void ShowHighlight(bool show);
    void ShakePortraitOnDamage();
    Vector3 GetHealthBarPosition(float fill = -1) const; // where the bar ends at that fill; below 0: now
    void OnClickSuperstarInfo(bool isPlayer);
    void OnCloseSuperstarInfo();
    void HideRPSVFX(bool enable);
    void HideHighlight(bool enable);
    void HidePortraitGroup(bool enable);
    void HideHealthbar(bool enable);
    void HideDamageBurst(bool enable, int number);
    void UpdateActiveBoosts() {}

    // The loot of a win lies on the notches (HeroPortraitLoot.cpp).
    struct CountdownShown {
        bool isOver = false;
        int lootIconCount = 0, healthNotchCount = 0;
    };
    CountdownShown SetHealthCountdown(float countdownPercent, float maxPercent, int maxLoot, int failNotchCount);
    void SetHealthCountdown_R50(int index);
    void ShowFailMark(int failNotchCount);
    List<Ref<HealthBarNotchIcon>> GetHealthCountdownLootIcons() const;
    bool IsBusy() const;

    void OnFrame() override;

    Ref<Image> HeroPortrait, HeroPortraitHighlight; // both show the same face
    Ref<Text> HeroName;
    Ref<Image> HeroHPBarDamage; // stays behind the health bar for a moment
    Ref<Image> HeroHPBar, HeroShieldBar;
    Ref<Animator> mHeroShieldAnim;
    Ref<Text> HeroHP, HeroShieldLbl;
    Ref<Image> PulseBar; // the notches lie in it; without one in the health bar
    Ref<Image> healthCountdownBar, healthCountdownBar_Cracked, healthCountdownBar_Failed, healthCountdownBar_Failed_Cracked;
    Ref<Image> highlightFrame;
    std::string PopupTemplateName;
    Ref<Transform> PopupParent;
    Ref<SceneObject> healthCountdownCrackVFX, HealthBar;
    float HealthBarLerpSpeed = 1;
    float DamageBarDelay = 2;    // seconds
    float DamageBarSpeed = 0.7f; // of the bar, in a second
    Ref<Transform> particleTarget;
    Ref<UITweenController> showHighlight, hideHighlight;
    List<Ref<Image>> abilityIcons; // by slot, as the tweens
    List<Ref<UITweenController>> abilityReadyTweens, abilityNotReadyTweens;
    Ref<Button> CloseSSInfoButton;
    Ref<SceneObject> RPSAdvantageIndicator; // the place of the sign that its class beats the other's

    Ptr<PlayerState> mPlayer;
    Ptr<WrestlerItem> mWrestler;
    float mTargetHealth = 1, mTargetShield = 0; // to which the bars move
    float mHealthCountdownFillAmountSource = 0;
    int mHealthCountdownFillNotchReached = 0;
    List<Ref<HealthBarNotch>> notches; // the last of the row first, as the icons
    List<Ref<HealthBarNotchIcon>> icons;
    int allPlayersIndex = 0;
    bool isPartner = false;
    bool isSSInfoPopupDisabled = false;

private:
    void LoadPortrait();
    void ShowAdvantage();
    bool PlaceCrack(); // on the last notch that was reached; false without one
    Routine CrackFailed(Ref<Image> bar, Ref<Image> cracked);
    Routine CrackPlain(Ref<Image> bar, Ref<Image> cracked);
    void MoveDamageBar(float seconds);
    Ref<SceneObject> MakeNotchRow();
    bool HasNewNotches(int count) const;

    float mDamageBarTimer = -1; // until the damage follows; below 0 it does
    bool highlightShown = false;
    std::array<int, 3> abilityReady{-1, -1, -1};
    Ref<SceneObject> burstObj1;
};
