#pragma once
#include "engine/core/List.h"
#include "factions/feud/FeudView.h"
#include "superstars/Forward.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class AutoPlayAndSpeedUpUI_R58;
class Button;
class FigurePicture;
class ICSSTour_R44;
class PVEPrepScreenWrestlerLayoutTile;
class PVEPrepScreenWrestlerSlot;
class QuestData;
class QuestLoadoutData;
class Text;
class UICSSBonusPrematchController_R44;

// The name, the talent, the league and the number of boosts of one side.
struct PVPLabels {
    RECORD(PVPLabels)
    Ref<SceneObject> InfoGroup; // only against people
    Ref<Text> League, PlayerName, PlayerTalent, Boosts;
};

// The screen before a battle of the campaign, of a fight card or of a feud: both line-ups, what there is to win, and "Fight".
// Who may stand where, LineUp knows; BattleEntry leads from here into the ring.
//
//     PlayerInfoScript::State().SetActiveQuest(quest, chapter);
//     UIManager::Instance()->QueuePush("frontEnd_event");
class PVEPrepScreenController : public UIScreen, public IMentorSlotHolderScreen_R49, public FeudView {
    COMPONENT(PVEPrepScreenController, UIScreen)
public:
    using Team = List<Ptr<WrestlerItem>>;
    static constexpr std::string_view EnforcerChapterKey = "EnforcerChapterKey"; // of a ticketed chapter, for the roster

    // ---- Without the screen
    static Ptr<WrestlerItem> BuildOpponentWrestler(const QuestLoadoutData& loadout, double health); // 1: unhurt
    static int GetWrestlerCount(const QuestData& quest);                                            // of foes
    static std::string GetRequirementText(std::string_view requirement); // a name to show; empty for one that is not known
    static void UpdateLinkAndTrainerIcons(const List<Ref<PVEPrepScreenWrestlerSlot>>& slots, bool isOpponent, const Team& team);
    static void ShowBoostCount(const Ref<Text>& label, const Team& team, bool isOpponent); // off without boosts
    static void ClearStage();                                                              // nobody of the roster stays on it

    // Questions that stand in the way of a battle. They answer whether there is one; then `next` runs once the player has dealt
    // with it. The second superstars may be none.
    static bool CheckForWarningMessage(const Ptr<WrestlerItem>& player1, const Ptr<WrestlerItem>& player2,
        const Ptr<WrestlerItem>& opponent1, const Ptr<WrestlerItem>& opponent2, Callback<> next);
    static bool CheckToShowCaptcha(Callback<> next);

    // ---- The stack
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void ManagedUpdate() override;

    // ---- The line-ups
    Team GetWrestlerListForPrep() const; // the player's, then the foes
    Team GetPlayerWrestlers() const override;
    const List<Ref<PVEPrepScreenWrestlerSlot>>& GetSlotsScript() const { return playerSlots; }
    void DisplayWrestlerSlots(const Ptr<WrestlerItem>& wrestler, int slot, bool isOpponent, bool heal); // the slot from 0
    void ForgetPreviousWrestlers() { m_previous.clear(); }
    void SetTalentScore(const Team& prepared);
    void UpdateStartButtonStatus();
    void UpdateRPSFX();
    void SwapSSOrder();
    void UpdateCSSBonus(bool setup, ICSSTour_R44* tour); // what the line-up earns in a contest
    void RedrawFactionFeudData() override;
    static Ptr<WrestlerItem> GetWrestlerGroupToExclude(const Team& prepared, int slot); // the partner of a slot, from 1
    Ptr<WrestlerItem> GetCurrentExcludedSS() const;                                     // these three for SelectedSlot
    std::string GetCurrentSSID() const;
    List<std::string> GetCurrentRequirement() const;
    void WaitToClosePopupMentorDontShowAgain(Callback<> next);

    // ---- Buttons
    void OnBookButtonPressed(int slot); // chooses a superstar in the roster
    void OnClickManage(int slot);       // from 0: makes its superstar better
    void OnClickOpponent();             // in a feud, the player also chooses whom to face
    void OnClickStart();
    void OnClickSwitchGender(); // some quests have foes of either gender
    void OnClickFlags();
    void OnClickClasses();
    void OnClickConsumables();
    void OnClickRules();

    Ptr<QuestData> m_Quest; // what it is set up for
    bool isFactionFeud = false;
    int SelectedSlot = 1; // that the roster fills, from 1

    // Parts of the template
    List<Ref<PVEPrepScreenWrestlerSlot>> playerSlots, opponentSlots;
    List<Ref<FigurePicture>> playerFigures, opponentFigures;
    List<Ref<SceneObject>> sides, crews; // of cards and of figures; the player's first, as in `labels`
    List<PVPLabels> labels;
    Ref<Button> startButton;
    Ref<SceneObject> switchGenderButton, flagButton, consumableButton, rulesButton;
    List<TorvoBadgeData> mTorvoQuestBadges;
    Ref<AutoPlayAndSpeedUpUI_R58> autoPlay;
    Ref<UICSSBonusPrematchController_R44> contestBonus;
    Ref<PVEPrepScreenWrestlerLayoutTile> layoutTile;
    Ref<SceneObject> RPSAdvantagePrefab, RPSAdvantagePrefab_lowres; // the mark of a class that beats another, and a cheaper one
    Ref<SceneObject> infoParent;                                    // what tells of one superstar lies there
    Ref<SceneObject> rule, rewards, rewardsTitle, rewardTilePrefab, requirementGroup;
    Ref<Text> ruleTitle, ruleText, rewardsNote, requirementText, consumableText, flagText;

private:
    void Populate();
    void ShowLineUps();
    void ShowQuest();
    void ShowRewards();
    void ShowConsumables();
    void ShowFlags();
    void ShowNames();
    void UpdateBoosts();
    void SetBattleMode(const ScreenInfo* info);
    void ShowAutoPlay();

    Team m_previous; // the player's before the foes changed their gender
    double m_nextRefresh = 0;
};
