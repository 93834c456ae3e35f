#pragma once
#include "app/startup/SceneFlowManager.h"
#include "battle/results/PostMatchFlowCommand.h"
#include "core/commands/AnimatorCommand_R44.h"
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class CSSTourDataBase_R48;
class FactionBossRBE;
class ICSSIdentifierData_R44;
class InvasionSlotCoordinates;
class LKBattleReward;
class PostMatchReveal;
class RBEProgressData_UIBattle_R44;
class RBEUser;
class RewardEntry;
class Text;
class UITweenController;
struct ForceQuitBattleInfo;
struct RBEProgressBarData_UIBattle_R44;

// The panel after a match: it reveals how the match ended and what it has brought, and leads back to the front end.
// PostMatchPanelLoader makes it; the HUD then calls Run. The server's result may come before or after that.
//
//     PostMatchPanelLoader::GetController()->Run(/*isVictory=*/true, /*skipServer=*/false);
//
// A source file for each topic: the headings below are their names.
class PostMatchController_r16 : public Component {
    COMPONENT(PostMatchController_r16, Component)
public:
    using ReturnLocation = SceneFlowManager::ReturnLocation;
    using Rewards = List<Ptr<RewardEntry>>;

    // ---- PostMatchController_r16: the course of things, the title, the way home
    void Begin();                              // whenever the panel is handed out; it knows the battle then
    void Run(bool isVictory, bool skipServer); // `skipServer`: no result is waited for
    PostMatchFlow GetType(bool isVictory) const;
    void SetTitleInfo();
    Ptr<RewardEntry> GetFirstTimeReward() const; // may be none
    bool WrestlerDataUpdateRequired() const;     // what was won changes the roster
    void Exit(ReturnLocation location);
    void ExitToSuperstar(const std::string& place); // "SUPERSTAR", or "SUPERSTAR/PAGE"
    void EndPostMatchAfterTPUpdate();
    void LoadFrontEndSceneAfterFade();
    void OnClickExitFightCard() { Exit(ReturnLocation::FightCardHub); } // of screens that open from here
    void OnClickExitFactionFeud() { Exit(ReturnLocation::NotSet); }
    void DestroySS();                                                 // the fighters leave the ring
    static std::optional<InvasionSlotCoordinates> NextAvaiableNode(); // after a battle of an invasion; none without one

    void OnFrame() override;
    void OnEnabled() override;
    void OnDestroyed() override;

    // ---- PostMatchReveals: which there are, and where they come from
    Ptr<PostMatchRevealCommand> CreateInitialReveal();
    Ptr<PostMatchRevealCommand> CreateReveal(std::string_view reveal); // by its class
    template <class T>
    Ref<T> GetReveal() const
    {
        return As<T>(reveals.Get(std::string(ClassOf<T>().Name())));
    }
    Ref<UITweenController> flashUpTween() const; // of the outcome
    Ref<UITweenController> flashDownTween() const;
    void OnTapScreen(); // on to the next stop
    void StopSounds();

    // ---- PostMatchBonuses: what the server has told about rewards beside those of the quest
    void CacheCSSReward_R44(const Ptr<RewardEntry>& reward);
    void CacheCSSReward_R48(const Ptr<RewardEntry>& reward, std::string_view contestSuperstar);
    void CacheCSSReward_R55(const Ptr<RewardEntry>& reward); // two at most
    void CacheCSSIdentifierArr_R44(const Ptr<CSSTourDataBase_R48>& tour);
    void CacheRBEProgressData(const Value& progress); // {event: its progress}
    void CacheRBEProgressDataR55(std::string_view eventId, const RewardEntry& reward, int currentPoints, int addedPoints);
    void CacheRBERewardFactionBoss(const Ptr<FactionBossRBE>& reward);
    void CacheMentorReward(const Value& bonuses); // with those that were promised at the start
    static void CacheCSSMentorReward(const Value& bonuses);
    void CheckCacheCSSMentorRewardAtEndBattle();
    const Rewards& GetAllCSSRewards() const { return cssRewardLst; }
    const Rewards& GetAllMentorRewards() const { return mentorRewardLst; }
    Ptr<RBEProgressData_UIBattle_R44> GetRBEProgressData(const RBEUser& user) const; // may be none
    // What these rewards have brought in that live event, or in any; none for most. It is shown here, so no toast tells it again.
    std::optional<RBEProgressBarData_UIBattle_R44> GetRBEProgressBarDataForReward(const Rewards& rewards, std::string_view eventId);
    bool BringsEventPoints(const RewardEntry& reward, std::string_view eventId) const;
    Ptr<RewardEntry> GetCSSReward(int index) const;
    Ptr<ICSSIdentifierData_R44> GetCSSIdentifierData(int index) const;
    int GetMentorBonusByType(std::string_view rewardId) const;
    bool HasMentorBonus() const { return !mentorRewardLst.empty(); }
    bool HasCurrencyMentorBonus() const; // another one than score

    // ---- PostMatchResult: what follows from the server's result
    void MatchResultReceived();
    void MatchResultReceivedR46(); // of a match in a server book
    void HandleLeanplumTracking(bool isVictory);

    // ---- PostMatchRewardRows
    bool NoteNewRank();

    // ---- PostMatchReports: to the makers
    void Report(const Ptr<RewardEntry>& reward, std::string_view rewardType, std::string_view mvpTitle = {});
    void ReportMatch(bool isInBook); // all its rewards, then the match itself
    void ReportMentors();

    // ---- PostMatchButtons: the bar with its two buttons
    void ShowSkipAllButton();
    void ShowSummaryButtons();
    void HideAllButton();
    void EnsureSummaryButtons(); // at the end of a summary: the player must be able to leave
    void OnClickSmallButton();
    void OnClickBigButton();
    void OnClickBackButton();
    void OnClickSkip();
    void OnShowBattleRecap();
    void OnClickTheRoadBackToMap() { Exit(ReturnLocation::NotSet); }
    void SetPVPStackCount();

    // Parts of the template
    Ref<UITweenController> buttonsShow, buttonsHide;
    Ref<SceneObject> buttonSpacer, smallButton, bigButton;
    Ref<Text> smallButtonLabel, bigButtonLabel;
    Ref<SceneObject> PVPStackObject, itemsRoot, summaryRoot, victoryStarSection;
    Ref<Text> PVPStackText;
    std::string itemsTemplateName = "battle_postmatch_items", summaryTemplateName = "battle_postmatch_summary";
    Ref<UITweenController> victoryReShowTween, defeatReShowTween, scoringMatchDefeatReShowTween;
    Ptr<AudioClip> XPSound;

    PostMatchFlow flowType = PostMatchFlow::None;
    std::string title, subtitle, logoPath, skylinePath, skylinePathGeneric;
    bool isVictory = false; // the server's word counts
    bool skipServer = false;
    std::optional<int64_t> matchWarScore;
    int factionFeudPlayerHPDelta = 0, versusLootBoxHealthBonus = 0;
    Value scoreBreakdown;
    Ptr<LKBattleReward> pvpReward;
    Ptr<PostMatchFlowCommand> currFlow;
    bool endMatchResultReceived = false;
    bool isNewPVER46 = false, isScoringMatchR49 = false, isChallengeMatchR55 = false; // of the chapter
    bool isPlayingMentorBonusAnimation = false;                                       // taps are ignored
    std::string rbeIDForCSS, m_fightCardTransactionID;
    Rewards FactionBoss_Bonus, FactionBoss_OTR;
    bool isAfk = false;
    int leaderboardScore = 0;
    Event<> onMatchResultReceived;

private:
    void TellWhoIsOut();
    void ShowPrizePath();
    void ShowFeudResult();

    struct ButtonSetup {
        std::string label; // a text key
        Callback<> action;
        std::string sprite; // one of the shared button sprites; empty: as it is
    };

    void SetTitleOfTournament();
    void SetTitleOfFeud();
    Ref<SceneObject> MakeFromTemplate(const std::string& shortName, const Ref<SceneObject>& parent);
    void Register(SceneObject& root);
    void LoadAndInsert(const std::string& reveal);

    void Receive(bool isInBook);
    Routine ProcessResult(bool isInBook);
    void NoteVictory();
    void WriteProgress();
    void FillHealthBoxes(); // against people the boxes heal
    void CloseBossBattle();
    void TellResultIsIn();
    void ListenToBack();
    void LeaveFirstBattle();
    void HandleOnDownloadAssetBundleDone();
    void StopWaitingForBundles();
    void LeadOnFromFirstBattle();
    void WrestlerUpdated(bool success, const Value&);
    void ColorTPUpdated(bool success, const Value&);
    void AskAboutPendingLink();

    void SetUpButtons(const std::optional<ButtonSetup>& small, const std::optional<ButtonSetup>& big);
    void SetupSummaryButtons();
    void SetupSummaryButtonsForForceQuit(const ForceQuitBattleInfo& info);
    ButtonSetup TryFeudAgain();
    void SetupInvasionButtons();
    ButtonSetup WhileInvasionRuns(std::string_view label, Callback<> before);
    void LeaveEndedTournament();
    void TriggerLossMessages();
    ButtonSetup ExitTo(std::string_view label, ReturnLocation location);

    Map<std::string, Ref<PostMatchReveal>> reveals; // by class
    Ref<SceneObject> itemsObj, summaryObj;
    Rewards cssRewardLst, mentorRewardLst;
    List<Ptr<ICSSIdentifierData_R44>> CSSIdentifierLst;
    List<Ptr<RBEProgressData_UIBattle_R44>> mRBEProgressDataList;
    bool started = false, isButtonsShow = false, isSkipAllButtonShow = false, postMatchRunning = false;
    bool mExitTriggeredByDeepLink = false, m_isLeaving = false;
    bool m_isCounted = false; // achievements and progress of this battle have been noted
    bool m_isReported = false, m_isRankNoted = false;
    ReturnLocation returnLocation = ReturnLocation::NotSet;
    std::string m_superstarToVisit;
    std::optional<int> m_sleepTimeout; // the system's, while the screen stays on for the last bundles
    Callback<> smallButtonHandler, bigButtonHandler;
};

// Gives the panel what contest superstars have earned: texts in JSON. The newer form is {superstar: {"bonus": texts, "attempt": 1}}.
void ParseCSSReward_R44(const Value& rewards, PostMatchController_r16& panel);
void ParseCSSReward_R48(const Value& rewards, PostMatchController_r16& panel, const Ptr<CSSTourDataBase_R48>& tour);
