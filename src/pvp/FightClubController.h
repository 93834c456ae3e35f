#pragma once
#include "engine/core/Math.h"
#include "pvp/CardLineUp.h"
#include "ui/stack/UIScreen.h"

class Button;
class CardSlotRow;
class CSSTourDataBase_R48;
class CurrencyData;
class FactionFeudData;
class FactionFeudMember;
class FightCard;
class FightClubWrestlerSlot_1_2_Script;
class ICSSTour_R44;
class Image;
class RewardTileScript;
class Slider;
class Text;
class UICSSBonusIconHolderPrematch_R44;
class UICSSBonusPrematchController_R44;
enum class MenuType : int;

// The line-up of a fight card, or that of a member in a feud. Who stands where is `lineup`; this screen shows it, lets the player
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

    struct Theme {
        Color primary1, primary2, secondary1, secondary2;
        std::string BattleHubImageOTA, CardHubImageOTA; // may be empty
    };

    // ---- FightClubController: the screen and what it shows
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnEnabled() override;

    void ShowLineUp(bool isForced = false); // all that follows from `lineup`
    Team GetFilledWrestler() const { return lineup.superstars; }
    List<std::string> GetSelectedWrestlerIdList() const; // without free places
    List<Ref<UICSSBonusIconHolderPrematch_R44>> GetUICSSBonusPrematchHolder() const;
    int GetCurrentTotalTalent() const { return lineup.GetTalent(); }
    Ptr<CurrencyData> GetTicketCurrencyData() const; // none without a card
    bool IsAutofill() const { return isAutofill; }
    bool canEnterMap() const; // the card's next match can be fought

    // ---- FightClubSlots: who stands where
    void OnWrestlerClick(Slot slot);                                      // chooses somebody in the roster
    void OnWrestlerClickManage(Slot slot);                                // offers to change who stands there, or to make him better
    void OnWrestlerSelected(Slot slot, Ptr<WrestlerItem> superstar);      // the roster's answer; nobody empties the place
    void SelectHealed(const Slot& slot, const Ptr<WrestlerItem>& healed); // without asking for his health again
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
    void Back(Callback<> left, bool isHomeButton); // asks first, if there is something to lose; then `left` decides where to
    void OnClickLeave(bool isHomeButton);
    bool CheckForWarning() const; // the line-up has changes that would be lost
    // Asks before they are lost, and answers whether it does. The menu follows once the player has agreed.
    bool CheckAndShowWarning(MenuType menu, const Ptr<ScreenInfo>& info);
    void LeaveFor(MenuType menu); // the same for a place that is better than this one: asks even without changes
    void ResetPostLeaveActions(); // the player stays

    // ---- FightClubFeud: the same screen for a feud
    void SetUpFeud(const ScreenInfo& info);      // sets the slots, the line-up and the theme of the member
    void OnFeudShown();                          // the rest of that, once the line-up stands
    void RedrawFactionFeudData();                // the feud's state has changed, or this screen is on top again
    bool ReRouteWrestlerClick(const Slot& slot); // whether the feud has taken the tap
    void UpdateSaveButtonStatus();
    void OnClickSave();
    void OnClickSelect();
    void OnClickFeudHelp();

    Ptr<FightCard> currentFightCard; // this or the feud, or neither
    Ptr<FactionFeudData> currentFactionFeud;
    Ptr<FactionFeudMember> cardMember;    // of a feud: whose line-up it is
    Ptr<CSSTourDataBase_R48> cssTourData; // none without a contest
    CardLineUp lineup;
    Theme theme;
    std::string cardTitleString;
    int lastKnownTalent = 0;           // the last one of a line-up that was not empty
    bool changesMade = false;          // the line-up differs from the one that was opened
    bool isViewOnly = false;           // nothing can be lost here
    bool isWrestlerInteractive = true; // taps on the slots count
    bool isWrestlerAttackable = false; // and begin a battle of the feud
    bool mIsOpponentFactionCard = false;
    bool navAway = false; // a way out waits for its confirmation
    bool isLeaveAlreadyConfirmed = false;

    // Parts of the template
    Ref<Text> title, timer, ticketsOwned, joinCost, totalTalent, tierName, matchesWon, ticketsHelp;
    Ref<Slider> tierProgress;
    Ref<SceneObject> slots; // the rows lie below it
    Ref<CardSlotRow> rowPrefab;
    Ref<SceneObject> matches; // a mark for each
    Ref<SceneObject> matchPrefab;
    Ref<RewardTileScript> prize;
    Ref<Image> ticketIcon, logo;
    List<Ref<SceneObject>> joinedGroup, freeGroup;    // what is shown while the card is joined, and before
    List<Ref<Text>> classCounts, opponentClassCounts; // Black, Purple, Green, Red, Blue, Yellow
    List<Ref<Image>> BGColor1Images, BGColor2Images, AccentColor1Images, AccentColor2Images;
    Ref<UICSSBonusPrematchController_R44> contestBonus;

private:
    bool isAutofill = false;
};
