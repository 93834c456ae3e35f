#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"

class Animator;
class Image;
class NextBossAttackTooltipManager;
class ScoutBoss_TeammateTemplate_In_DeadPopup_Script;
class UITweenController;
class ZQXText;

// What a player sees whose superstar has fallen while the teammates fight on against the boss: them, the boss, its next moves,
// and for some seconds the offer to come back.
class ScoutBoss_Battle_Dead_Popup : public Component {
    COMPONENT(ScoutBoss_Battle_Dead_Popup, Component)
public:
    using Cell = ScoutBoss_TeammateTemplate_In_DeadPopup_Script;

    static Ref<ScoutBoss_Battle_Dead_Popup> Instance(); // makes it when there is none
    static bool HasInstance() { return bool(mInstance); }

    void Populate(); // once for each defeat
    void DisplayTopSection(bool shouldShow);
    void DisplayBottomSection(bool shouldShow);
    void DisplayTotalBossDamage();
    void HideDeadPopup();
    void ShowDeadPopup();

    void OnClickReviveButton();
    void OnClickNextBossAttackButton();
    void OnClickPauseButton();
    void ShowTeammateBossbreakTooltip(const Transform& icon, const std::string& description);
    void HideTeammateBossbreakTooltip();
    bool IsTooltipShown() const;

    void OnFrame() override;
    void OnDestroyed() override;

    static inline Ref<ScoutBoss_Battle_Dead_Popup> mInstance;

    Ref<SceneObject> teamVerticalLayoutSection, teammateTemplate, teamHorizontalLayoutSection;
    List<Ref<Cell>> listTeammate;
    Ref<ZQXText> bossLevelText, bossNameText, bossHPText, damageValueText;
    Ref<Image> bossImage, bossHPProgress, currentMoveImage, nextMoveImage, moveTypeImage;
    Ref<ZQXText> countDownText, reviveCostText;
    Ref<SceneObject> reviveSection, reviveBtn;
    Ref<Animator> countDownAnimator;
    Ref<NextBossAttackTooltipManager> nextBossAttackTooltipManager;
    Ref<SceneObject> nextBossAttackTooltip, nextBossAttackArrow;
    Ref<SceneObject> bossbreakerTooltipSection, closeBossbreakerTooltipButton;
    Ref<ZQXText> bossbreakerTooltipText;
    Ref<Transform> bossbreakerTooltipTransform;
    Ref<SceneObject> barActionTimerSection, playerActionSection, bossActionSection;
    Ref<ZQXText> playerActionText, bossActionText;
    Ref<Image> playerActionProgressBar, bossActionProgressBar;
    Ref<UITweenController> ShowTween;
    Ref<SceneObject> topSection, bottomSection, countdownSection;

private:
    void Listen(bool listen);
    void PopulateBoss();
    void CountDownOffer();
    void CountDownPlayerTime();
    void RunPlayerBar(double remaining, double total);
    // What the server tells
    void OnUpdateTeammateState(const std::string& playerId, int state);
    void OnTeammatesHealth(const Value& healths);
    void OnUpdateTeammateHP();
    void UpdateBossHP(int current, int max);
    void PopulateUINextBossAttack();
    void PopulateUIBossActionTimer(int seconds);
    void PopulateUIPlayerActionTimer(double seconds);
    void ModifyPlayerActionTimer(int remaining, int total);

    double reviveCountDownTime = 0; // when the offer ends; both in real time
    bool shouldCountDownTime = false;
    int m_shownOffer = -1; // seconds
    double m_playerTimeEnds = 0;
    bool shouldCountDownPlayerTime = false;
    int m_shownPlayerTime = -1;
};

CONTROLLER_LOADER(BattleDeadControllerLoaderR53, ScoutBoss_Battle_Dead_Popup, "R53/UI_Battle_Dead_Popup", FirstUse::AfterFirstTimeFlow)
