#pragma once
#include "battle/rules/PlayerState.h"
#include "core/ControllerLoader.h"
#include "engine/core/Completion.h"
#include "engine/core/Routine.h"

class Image;
class Sprite;
class UITweenController;
class ZQXText;

// Announces what has befallen a side: a bleed, a boost, a stun. Each side has a panel that comes in, stays a moment and goes.
// The battle server decides; the display counts no turns itself.
class StatusDisplayController : public Component {
    COMPONENT(StatusDisplayController, Component)
public:
    // What of a recurring effect is good for its bearer.
    ENUM_IN_CLASS(StackType, buff = 0, debuff, status)
    // Equal boosts of a colour, shown as one.
    struct DamageBoostStatusInfo : PlayerState::DamageBoostInfo {
        explicit DamageBoostStatusInfo(const PlayerState::DamageBoostInfo& boost, int count = 1) : DamageBoostInfo(boost), stackCount(count)
        {
        }
        bool IsLike(const PlayerState::DamageBoostInfo& other) const
        {
            return color == other.color && damageBoostPercent == other.damageBoostPercent;
        }
        int stackCount = 1;
    };

    static Ref<StatusDisplayController> Instance(); // made on first use; none during the first steps of a new player
    static bool HasInstance() { return bool(Instance()); }

    // ---- Steps of the server, as the display's other parts hand them over
    void ShowBleedStatusR50(const PlayerState::BleedInfo& bleed, PlayerType side, int stackCount, bool isImmune, Completion<> done);
    void ShowRecurringStatusR50(const PlayerState::RecurringEffectInfo& effect, PlayerType side, bool isImmune, Completion<> done);
    void ShowDamageBoostStatusR50(const PlayerState::DamageBoostInfo& boost, PlayerType side, int stackCount, Completion<> done);

    // ---- What the rules of the battle add
    void ShowDamageBoostStatus(const PlayerState::DamageBoostInfo& boost, PlayerType side);
    void ShowBleedStatus(const PlayerState::BleedInfo& bleed, PlayerType side);
    void ShowRecurringStatus(const PlayerState::RecurringEffectInfo& effect, PlayerType side);
    void ShowBerserkerStatus(int turns, PlayerType side, bool showDuration);
    void ShowDamageCappingStatus(BuffDurationType type, int left, PlayerType side);
    void ShowThornsStatus(BuffDurationType type, int left, PlayerType side);
    void ShowSuppressionStatus(PlayerType side, const std::string& moveColor, int totalTurns); // the colour's name in its colour
    void ShowBattleWarning(const std::string& text);                                           // empty: the same again
    Routine ShowStatusStack();                                                                 // all that is in force, one after the other

    void OnCreated() override;

    Ref<ZQXText> statusDescP1, statusDescP2, turnsLeftP1, turnsLeftP2, warningMessageText; // P1 is the user's side
    Ref<SceneObject> fxParentP1, fxParentP2;
    Ref<SceneObject> fxTemplateDamageMod, fxTemplateBleed, fxTemplateStun, fxTemplateHeal;
    float timeToShowStatus = 1.5f, timeBetweenStatuses = 0.5f; // s
    Ref<UITweenController> showStatusP1Tween, hideStatusP1Tween, showStatusP2Tween, hideStatusP2Tween, showWarningMessage;
    // The waiting side has something that was not announced yet.
    bool shouldShowBleedStackForOpp = false, shouldShowDamageModStackForOpp = false, shouldShowStunEffectForOpp = false;
    bool isShowingBothPlayerAndOpp = false;

private:
    struct Lines {
        std::string description, duration;
    };
    bool& Busy(PlayerType side) { return side == PlayerType::User ? m_isBusy : m_isOpponentBusy; }
    static StackType CompareEffectDisplayType(const std::string& script);
    static Lines DescribeBoost(const PlayerState::DamageBoostInfo& boost);
    static Lines DescribeEffect(const PlayerState::RecurringEffectInfo& effect);
    void Empty();
    void Show(PlayerType side, const Lines& lines, Completion<> done = nullptr);
    Routine Close(PlayerType side, Completion<> done);
    Ref<SceneObject> SpawnEffectOn(PlayerType side, const Ref<SceneObject>& fx);
    Routine ShowBoosts(List<PlayerState::DamageBoostInfo> boosts, PlayerType side);
    Routine ShowEffects(List<PlayerState::RecurringEffectInfo> effects, PlayerType side);
    Routine ShowBleeds(List<PlayerState::BleedInfo> bleeds, PlayerType side);
    Routine WaitForStatus(PlayerType side);
    Routine ShowStatusStackForOpponent(Ptr<PlayerState> playing, Ptr<PlayerState> waiting);

    bool m_isBusy = false, m_isOpponentBusy = false;
};

CONTROLLER_LOADER(BattleStatusDisplayLoader, StatusDisplayController, "Prefabs/UI_Battle_StatusDisplay", FirstUse::AfterFirstTimeFlow)

// The sign of a bleed, with how many there are.
class BleedStatusVFXController_r49 : public Component {
    COMPONENT(BleedStatusVFXController_r49, Component)
public:
    void ShowStackCount(int stackCount);
    Ref<SceneObject> stackObj;
    Ref<ZQXText> stackText;
};

// The sign of a damage boost, or of a reduction.
class DamageModStatusVFXController_r49 : public Component {
    COMPONENT(DamageModStatusVFXController_r49, Component)
public:
    void ShowDamageStatus(const StatusDisplayController::DamageBoostStatusInfo& boost);
    static int GetSpriteIndex(GemType color);
    void SetAnchorVFX(int side);

    Ref<SceneObject> damageBoostObj, damageReduceObj;
    Ref<Image> damageBoostImage, damageReduceImage;
    Ref<SceneObject> stackObj;
    Ref<ZQXText> stackCount;
    Ref<SceneObject> vfxBuff, vfxDebuff;
    Ref<Transform> p1VFXRoot, p2VFXRoot;
    List<Ptr<Sprite>> damageBootsSprite, damageReduceSprite; // by GetSpriteIndex
};
