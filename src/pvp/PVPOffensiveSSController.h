#pragma once
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"

class AutoPlayAndSpeedUpUI_R58;
class Button;
class FigurePicture;
class Image;
class LKBattleLogEntry;
class LKOpponentData;
class LKTournamentPlayerData;
class PVPOpponentCarousel;
class SuperstarInfoStrip;
class UICSSBonusPrematchController_R44;
class ZQXText;

// The two who fight for the player in a showdown. As a defence they are sent to the server, which is also how he joins. As a team
// they meet one of the opponents above, or the one who is due for a revenge. VersusStart leads from here into the ring.
//
//     UIManager::Instance()->QueuePush("frontEnd_versus_offensive_r36", New<ScreenInfo>(ScreenInfo{{"mode",
//     WrestlerSlotMode::OffensiveSS}}));
class PVPOffensiveSSController : public UIScreen, public IMentorSlotHolderScreen_R49 {
    COMPONENT(PVPOffensiveSSController, UIScreen)
public:
    using Team = List<Ptr<WrestlerItem>>;

    // ---- The stack
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void ManagedUpdate() override;
    void OnEnabled() override;

    // ---- The line-up, which belongs to the player's record of the tourney. The roster fills the slot that it has been opened for.
    void Populate(WrestlerSlotMode mode, bool showsChoice);
    Team GetWrestlers() const;
    Team GetPlayerWrestlers() const override;
    void SetSelectedDefensiveSS(const Ptr<WrestlerItem>& wrestler);
    bool CanSwapSSOrder() const { return GetWrestlers().Count() > 1; }
    void SwapSSOrder();
    Ptr<WrestlerItem> GetCurrentExcludedSS() const; // these three for SelectedSlot
    std::string GetCurrentSSID() const;
    List<std::string> GetCurrentRequirement() const { return {}; }
    static GenderType GetGenderOfSlot(int slot); // from 1

    // ---- Opponents
    Ptr<LKOpponentData> selectedOpponent() const; // in the middle; none without opponents
    Team GetPVPOpponentWrestlers() const;
    void UpdateRPSFX(float delay = 0);
    static int64_t CalculateRefreshMatchMakingCost(int refreshes);
    const Ptr<LKBattleLogEntry>& revenged() const { return revengeEntry; } // none but for a revenge

    // ---- Buttons
    void OnBookButtonPressed(int slot); // from 1: chooses a superstar for it in the roster
    void OnClickManage(int slot);       // from 0: makes its superstar better
    void OnClickSetDefense();
    void OnClickRefreshMatchMaking();
    void OnClickFlag();
    void OnClickMentors() { ChangeMentorScreen_R49::Show(); }
    void OnRPSInfoPressed();
    void OnClickSuperstarInfos(); // of both sides
    void OnCloseSuperstarInfos();
    void OnClickStartBattle();

    int SelectedSlot = 1; // that the roster fills, from 1
    bool IsRevenge = false;
    WrestlerSlotMode currentMode = WrestlerSlotMode::DefensiveSS;

    // Parts of the template
    Ref<SceneObject> PlayerSSGroup;     // the slots lie below it
    Ref<PVPOpponentCarousel> opponents; // only of the team that attacks
    List<Ref<SceneObject>> attackGroup, defenceGroup, FlagGroup;
    List<Ref<FigurePicture>> defenders;        // large
    List<Ref<FigurePicture>> fighters, rivals; // both sides in the ring
    Ref<UITweenController> rivalsTween;        // brings others into it
    Ref<Button> startBattleButton, setDefenseButton, refreshMatchMakingButton;
    Ref<ZQXText> refreshMatchMakingCost, requirmentGenderTitle;
    Ref<Text> Username, TotalTalentValue, PlayerEloLabel, Val_BoostCounter;
    Ref<UITweenController> TapToChangeTween; // tells that the two can be exchanged
    Ref<Image> LinkArt;
    Ref<AutoPlayAndSpeedUpUI_R58> autoPlay;
    Ref<UICSSBonusPrematchController_R44> contestBonus;
    Ref<SceneObject> infoParent;                                       // what tells of one superstar lies there
    Ref<SuperstarInfoStrip> infos;                                     // and of all of them
    Ref<SceneObject> RPSAdvantageTemplate, RPSAdvantageTemplateLowrez; // the mark of a class that beats the opponent's

private:
    bool IsDefence() const { return currentMode == WrestlerSlotMode::DefensiveSS; }
    Ptr<LKTournamentPlayerData> Standing() const;
    Team* LineUpOfMode() const; // none without a record
    bool IsTeamComplete() const;
    void ShowMode();
    void ShowOpponents();
    void ShowSlots();
    void ShowFlags();
    void ShowAutoPlay();
    void UpdateLinkData();
    void UpdateButtons();
    void OnOpponentChanged();

    void OnDefenceSet();
    void OnDefenceRefused(int code);
    void OnRefreshed(int count, const List<Ptr<LKOpponentData>>& found);
    void OnRefreshRefused(int code);
    void OnStartRefused(int code, int shielded);
    void FindOthers(const LKTournamentPlayerData& standing);
    Routine WatchRefreshPrice();

    List<Ref<PVEPrepScreenWrestlerSlot>> mSlotScripts;
    Ptr<LKBattleLogEntry> revengeEntry;
    Ptr<LKOpponentData> opp; // of the revenge
    Team m_before;           // who stood ready for other battles
    bool m_isSending = false;
    double m_nextRefresh = 0;
};
