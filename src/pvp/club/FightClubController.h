#pragma once
#include "pvp/cards/CardLineUp.h"
#include "pvp/cards/FightCardLook.h"
#include "ui/stack/UIScreen.h"

class CanvasGroup;
class CardSlotRow;
class CSSTourDataBase_R48;
class CurrencyData;
class FactionFeudData;
class FactionFeudMember;
class FightClubWrestlerSlot_1_2_Script;
class RewardTileScript;
class Slider;
class Text;
class UICSSBonusIconHolderPrematch_R44;
class UICSSBonusPrematchController_R44;
enum class MenuType : int;

// The line-up of a fight card, or that of a member in a feud. Who stands where is in `lineup`; this screen shows it, lets the player
// change it, and leads on to the card's map.
//
//     UIManager::Instance()->QueuePush("frontEnd_fight_card_hub", New<ScreenInfo>(ScreenInfo{{"FightCard", card}}));
//
// A source file for each topic: the headings below are their names.
class FightClubController : public UIScreen {
    COMPONENT(FightClubController, UIScreen)
public:
    using Slot = Ref<FightClubWrestlerSlot_1_2_Script>;
    using Team = CardLineUp::Team;
    static constexpr char kLastTeam[] = "GauletBlitz_"; // the preference for each card: who stood in it the last time

    // ---- FightClubController: the screen and what it shows
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnEnabled() override;

    void ShowLineUp(); // all that follows from `lineup`
    void ShowButtons();
    const Team& GetFilledWrestler() const { return lineup.superstars; }
    List<Ref<UICSSBonusIconHolderPrematch_R44>> GetUICSSBonusPrematchHolder() const;
    int GetCurrentTotalTalent() const { return lineup.GetTalent(); }
    Ptr<CurrencyData> GetTicketCurrencyData() const; // none without a card
    bool IsAutofill() const { return isAutofill; }
    bool canEnterMap() const; // there is a match of the card that can be fought

    // ---- FightClubSlots: who stands where
    void OnWrestlerClick(const Slot& slot);                                     // chooses somebody, or offers what to do with him
    void OnWrestlerSelected(const Slot& slot, const Ptr<WrestlerItem>& chosen); // the roster's answer
    void PlaceWrestler(const Slot& slot, const Ptr<WrestlerItem>& superstar);   // without a look at his health
    void OnClickAutofill();

    // ---- FightClubJoining: into the card, through its matches, and out of it
    void OnClickJoin();    // heals first whoever is hurt
    void OnJoinCallback(); // the server has let the line-up in
    void OnClickContinue();
    void OnClickQuit();
    void OnClickViewRewards();
    void OpenRewardsPopup(int tier, int questIndex);
    void OnClickHelp();

    // ---- FightClubLeaving
    void Back() override;
    void Back(Callback<> left, bool isHomeButton); // asks first, if there is something to lose; `left` then leads away from here
    bool CheckForWarning() const;                  // the line-up has changes that would be lost
    // Asks before they are lost, and answers whether it does. The menu follows once the player has agreed.
    bool CheckAndShowWarning(MenuType menu, const Ptr<ScreenInfo>& info);

    // ---- FightClubFeud: the same screen for a feud
    void SetUpFeud(const ScreenInfo& info); // sets the line-up with its slots, the contest and the theme of the member
    void OnFeudShown();                     // the rest of that, once the slots stand
    void RedrawFactionFeudData();           // the feud's state has changed, or this screen is on top again
    void UpdateSaveButtonStatus();
    void OnClickSave();
    void OnClickFeudHelp();
    void OnclickToolTipQoL();

    Ptr<FightCard> currentFightCard; // this or the feud, or neither
    Ptr<FactionFeudData> currentFactionFeud;
    Ptr<FactionFeudMember> cardMember;    // of a feud: whose line-up it is
    Ptr<CSSTourDataBase_R48> cssTourData; // none without a contest
    CardLineUp lineup;
    FightCardTheme theme;
    std::string cardTitleString;
    bool changesMade = false;          // the line-up differs from the one that was opened
    bool isViewOnly = false;           // nothing can be lost here
    bool isWrestlerInteractive = true; // taps on the slots count
    bool navAway = false;              // a way out waits for its confirmation

    // Parts of the template
    Ref<FightCardLook> look;
    Ref<Text> title, timer, ticketsOwned, ticketsHelp, totalTalent, tierName, tierTalent;
    List<Ref<Text>> joinCost;
    Ref<Slider> tierProgress;
    Ref<SceneObject> rows; // of slots
    Ref<SceneObject> rowPrefab;
    Ref<SceneObject> matches, matchPrefab; // a mark for each match
    Ref<RewardTileScript> prize;
    Ref<CanvasGroup> joinButton; // pale while the tickets are not enough for a premium card
    Ref<SceneObject> objQoLIcon; // the faction's help in feuds
    List<Ref<Image>> ticketIcons;
    List<Ref<SceneObject>> joinedGroup, freeGroup;    // while the card is joined, and before
    List<Ref<SceneObject>> emptyGroup, chosenGroup;   // in place of the latter while nobody is chosen, and as soon as somebody is
    List<Ref<Text>> classCounts, opponentClassCounts; // Black, Purple, Green, Red, Blue, Yellow
    Ref<UICSSBonusPrematchController_R44> contestBonus;

private:
    void SetUpCard();
    void MakeSlots();
    void ShowMatches();
    void ShowTier();
    void ShowTickets(bool = true);
    void ShowTime();
    void ShowContestBonus();
    void LeadToResults();
    void RebindWrestlers();
    void RebindWrestler(const Ptr<WrestlerItem>& superstar);
    void OnVipChecked(bool);
    bool IsLocked() const; // nobody comes or goes any more

    void SelectWrestler(const Slot& slot);
    void Manage(const Slot& slot);
    Routine AskToHeal(Slot slot, Ptr<WrestlerItem> superstar);
    Routine FireSlotFX(Slot slot);
    Routine Fill(Team team, bool leavesInjuredOut);

    void Join();
    Routine GoOnAfterJoining();

    void AskToLeave(const Callback<>& confirmed);
    void Leave();

    List<Ref<CardSlotRow>> m_rows;
    List<Slot> m_slots; // by place
    int m_tier = 0;     // its number; 0: none fits
    bool isAutofill = false, m_isLeaving = false, m_isFilling = false;
};
