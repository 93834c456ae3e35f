/*
 * Runs a popup that shows one invasion team per tab, with its members, scores, buttons and the
 * countdown to the next phase. PushRoutine resets the state and draws at once from what the team
 * manager already holds; server answers arrive later as events and redraw through
 * UpdateTeamInfoUI. Drawing goes through ShowTeam, which finds its team by mSelectedTab, so the
 * tab must be set before it is called. A tick each second keeps the description current and, some
 * time after the countdown has run out, asks the server for the teams again.
 */
#include "factions/invasion/team/InvasionTeamInfoPopupController_r28.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/InvasionTeam_r28.h"
#include "factions/invasion/shared/InvasionMembersCellController_r28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

#include <cmath>

using TeamPopup = InvasionTeamInfoPopupController_r28;

// "x1.05", "x1.5", "x2"
static std::string TextOf(double multiplier)
{
    // Rounding to whole hundredths first lets the rest work on integers: 1.05 becomes 105, free of
    // floating-point tails.
    const auto hundredths = int(std::lround(multiplier * 100));
    // Adding 100 keeps the leading zero of the decimals: 105 gives 100 + 5, "105", then "05".
    // Without it 1.05 would read like 1.5. For 1.5 the rest is "50", cut to "5" below; for 2 it is
    // "00", cut to nothing.
    std::string rest = std::to_string(100 + hundredths % 100).substr(1);
    while (!rest.empty() && rest.back() == '0') rest.pop_back();
    return rest.empty() ? Format("x{0}", hundredths / 100) : ZQXLocalization::Fill("!!INVASION_TIMES", hundredths / 100, rest);
}

DESCRIBE(InvasionTeamInfoPopupController_r28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_teaminfo_popup_r28");
    FIELDS(tabManager, members, JoinButton, LeaveButton, SearchButton, InfoButton, informationBox, noResult, mainContent)
    FIELDS(memberCount, multiplierValue, totalScore, descriptionText, factionNameText, searchLabel, searchDescription)
    FIELDS(leaderSwitch, switchOn, switchOff, openedMark, closedMark, openedEffect, closedEffect)
    BUTTONS(OnTappedTeamInfo, OnTappedJoinTeam, OnTappedLeaveTeam, OnTappedToggleOutsideTeam, OnTappedSearchTeam)
}

static constexpr const char *kEnough = "@mint", *kTooFew = "red";

static Ref<FactionInvasionTeamManager_R28> Teams() { return FactionInvasionTeamManager_R28::Instance(); }
// A count equal to the minimum is already enough.
static const char* ColorOf(int count) { return count < MiscParams::Instance().MinMemberOfInvasionTeam ? kTooFew : kEnough; }

bool TeamPopup::IsPreparing() { return FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation; }

// ---- The stack

Routine TeamPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    // Without info the first tab opens.
    mSelectedTab = info ? info->TryGet<int>("tab") : 0;
    needPlayJoinTeamVFX = isSearching = false;
    promotedPlayerId.clear();
    m_openedAt = Clock::Real();
    for (const Ref<SceneObject>& effect : {openedEffect, closedEffect}) Switch(effect, false);
    tabManager->SetDefaultOnTab(mSelectedTab);
    // Emptied before the handler is added, so that a popup pushed again doesn't fill the headers
    // twice. Other listeners of this event are dropped too.
    tabManager->onDynamicTabsGenerated = {};
    tabManager->onDynamicTabsGenerated += Bind(this, &TeamPopup::PopulateTabHeader);
    if (PlayerInfoScript::Player().SearchInvasionTeamTimeLeft() > 0) Teams()->CheckSearchTeamTimeOut();
    ShowTeam();
    return UIScreen::PushRoutine(info);
}

void TeamPopup::CloseScreen()
{
    // Only a search that this popup still counts as running is stopped.
    if (isSearching) Teams()->StopSearch();
    StopRoutines();
    PlayerInfoScript::Instance()->isInInvasionArena = false;
    UIScreen::CloseScreen();
}

void TeamPopup::OnEnabled()
{
    // An answer about all teams and one about a single team lead to the same redraw.
    Follow(this, ICMultiplayerEvent::onGetInvasionTeamInfoSuccess, &TeamPopup::UpdateTeamInfoUI);
    Follow(this, ICMultiplayerEvent::onGetSingleInvasionTeamInfoSuccess, &TeamPopup::UpdateTeamInfoUI);
    Follow(this, tabManager->OnTabSwitched, &TeamPopup::OnTabChanged);
    EverySecond(this, &TeamPopup::ShowDescription);
    ListenToActions();
}

// ---- The tabs

Ptr<InvasionTeam_r28> TeamPopup::OwnSlot() const
{
    // The range is checked before the cast, since -1 as a size_t would be a huge index. A valid
    // tab may still hold an empty slot, so callers must expect null in either case.
    return Teams() && mSelectedTab >= 0 && mSelectedTab < int(Tab::Count) ? Teams()->InvasionTeamList[size_t(mSelectedTab)] : nullptr;
}
Ptr<InvasionTeam_r28> TeamPopup::ShownTeam() const
{
    const Ptr<InvasionTeam_r28> own = OwnSlot();
    // The tab's own slot wins. SearchedTeam stands in only on the Search tab, and only while that
    // slot is empty.
    return own || !IsSearchTab() || !Teams() ? own : Teams()->SearchedTeam;
}
Ptr<InvasionTeamMember_r28> TeamPopup::SelfIn(const Ptr<InvasionTeam_r28>& team) const
{
    // Null when there is no team or the player isn't in it; callers use the result as the test for
    // membership.
    return team ? team->Members.Find([](const Member& member) { return member->IsYou; }) : nullptr;
}

void TeamPopup::OnTabChanged(int tab)
{
    // A negative index leaves the present tab as it is.
    if (tab < 0) return;
    mSelectedTab = tab;
    // Draws what is already known, so the tab changes without waiting; the request that follows
    // brings the fresh state through UpdateTeamInfoUI.
    ShowTeam();
    UpdateSingleTeamData();
}

void TeamPopup::UpdateTeamInfoData() { Teams()->GetAllTeamInfoRequest(InvasionUpdateTeamInfoAction::UpdateData); }

// Nothing is known of the faction's teams before the first answer.
void TeamPopup::UpdateSingleTeamData()
{
    const Ptr<InvasionTeam_r28> team = OwnSlot();
    // A single team can be asked for only by its id, so an empty slot also leads to the request
    // for all teams.
    if (team && Teams()->UpdateTeamInfoAction == InvasionUpdateTeamInfoAction::UpdateData) Teams()->GetSingleTeamInfoRequest(team->Id);
    else UpdateTeamInfoData();
}

void TeamPopup::UpdateTeamInfoUI(int)
{
    if (Teams()->UpdateTeamInfoAction != InvasionUpdateTeamInfoAction::UpdateData) return; // asked for by others
    ShowTeam();
    PopulateTabHeader();
    RunEffects();
}

void TeamPopup::PopulateTabHeader()
{
    const List<int>& needed = MiscParams::Instance().InvasionMemberAmountOfUnlockTeam;
    // Outside a faction the size is 0, which locks each tab that needs at least one member.
    const int size = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->MemberCount : 0;
    for (int tab = 0; tab < int(Tab::Count); ++tab) {
        const Ptr<InvasionTeam_r28>& team = Teams()->InvasionTeamList[size_t(tab)];
        const int count = team ? team->Members.Count() : 0;
        // Locks depend on the size of the faction, not of the team. With needed = {5, 20} and 12
        // members, tab 0 is open and tab 1 locked; a tab beyond the list is locked as well. The
        // Search tab is never locked.
        const bool isSearch = tab == int(Tab::Search), isLocked = !isSearch && (tab >= needed.Count() || size < needed[size_t(tab)]);
        // The count is that of the slot, so a team that was merely found doesn't appear in the
        // header. An empty Search tab gets no colour, where another empty tab is coloured by its
        // count of 0.
        tabManager->UpdateInvasionTeamInfoTabs(tab, count, isSearch && !team ? "" : ColorOf(count), isLocked,
            isLocked ? Callback<int>(Bind(this, &TeamPopup::OnDisplayLockToolTip)) : nullptr);
    }
}

void TeamPopup::OnDisplayLockToolTip(int tab)
{
    const List<int>& needed = MiscParams::Instance().InvasionMemberAmountOfUnlockTeam;
    // A tab locked for want of an entry in the list has no number to show, so tapping it brings up
    // no tip.
    if (tab < tabManager->listTabObjects.Count() && tab < needed.Count())
        ShowTip(tabManager->listTabObjects[size_t(tab)], ZQXLocalization::Fill("!!INVASION_TEAM_INFO_TOOLTIP_LOCKED", needed[size_t(tab)]));
}

void TeamPopup::ShowTip(const Ref<SceneObject>& target, const std::string& text)
{
    UIToolTipController::Instance()->Show(target, {.tailDirection = UIToolTipController::TailDirection::Auto}, text);
}

void TeamPopup::OnTappedTeamInfo()
{
    ShowTip(
        InfoButton, ZQXLocalization::Get(IsSearchTab() ? "!!INVASION_TEAM_INFO_TOOLTIP_OUTSIDE" : "!!INVASION_TEAM_INFO_TOOLTIP_INSIDE"));
}

// ---- The team

void TeamPopup::ShowTeam()
{
    const Ptr<InvasionTeam_r28> team = ShownTeam();
    const Member self = SelfIn(team);
    // Only the Search tab can show "no result". Another tab without a team keeps its information
    // box and offers to join.
    const bool isEmptySearch = IsSearchTab() && !team;
    Switch(informationBox, !isEmptySearch);
    Switch(noResult, isEmptySearch);
    Switch(SearchButton, isEmptySearch);
    Switch(JoinButton, !isEmptySearch && !self);
    // While the joining effect is pending, a member sees neither button: Join is off because of
    // self, Leave because of the flag.
    Switch(LeaveButton, self && !needPlayJoinTeamVFX);
    Switch(factionNameText, IsSearchTab() && team);
    // Without a team the old name stays in the text, which does no harm as the line above has
    // hidden it.
    if (team) factionNameText->SetText(Text::Literal(team->FactionName));

    const int count = team ? team->Members.Count() : 0;
    int talent = 0;
    // The sum is formed in double, so the addition itself can't overflow an int. The multiplier
    // below depends on this total and must come after the loop.
    if (team)
        for (const Member& member : team->Members) talent = ToInt(double(talent) + member->TalentScore);
    memberCount->SetText(Format("<color={0}>{1}</color>/{2}", ColorOf(count), count, MiscParams::Instance().MaxMemberOfInvasionTeam));
    totalScore->SetText(EngineUtils::FormatTruncateLargeNum(talent));
    Write(multiplierValue, TextOf(InvasionTalentExtraPointDataManager_R28::Instance().GetTalentScoreMultiplier(talent)));
    // Outside the preparation phase a leader gets the same sign as all others.
    ShowSwitch(self && self->IsLeader && IsPreparing(), team && team->IsOpened);
    ShowMembers();
    ShowDescription();
    ShowSearchButton();
}

// Whether guests may come: a switch for its leaders, a sign for all others.
void TeamPopup::ShowSwitch(bool isLeader, bool isOpened)
{
    // The marks appear only when leaderSwitch is off, while switchOn and switchOff follow isOpened
    // for everybody. Without a team isOpened arrives as false.
    Switch(leaderSwitch, isLeader);
    Switch(switchOn, isOpened);
    Switch(switchOff, !isOpened);
    Switch(openedMark, !isLeader && isOpened);
    Switch(closedMark, !isLeader && !isOpened);
}

void TeamPopup::ShowSearchButton()
{
    searchLabel->SetText(searchingTimeMinutesLeft > 0 ? Format("{0} {1}", searchingTimeMinutesLeft, ZQXLocalization::Get("!!MINUTES_SHORT"))
                                                      : ZQXLocalization::Get("!!BUTTON_SEARCH"));
    // A search can start only in the preparation phase, with no minutes left from an earlier one
    // and none running.
    SearchButton->GetComponent<Button>()->SetInteractable(IsPreparing() && searchingTimeMinutesLeft == 0 && !isSearching);
    // The hint is for a team that was found but doesn't fill the slot, and only while its time
    // runs.
    const bool isOffered = IsSearchTab() && ShownTeam() && !OwnSlot() && searchingTimeMinutesLeft > 0;
    searchDescription->SetText(
        isOffered ? ZQXLocalization::Fill("!!INVASION_SEARCH_TEAM_BOTTOM_DESCRIPTION", searchingTimeMinutesLeft) : "");
}

void TeamPopup::ShowMembers()
{
    const Ptr<InvasionTeam_r28> team = ShownTeam();
    List<Ptr<MembersCell>> rows;
    // Without a team the list stays empty, and SetData below clears the rows of the tab shown
    // before.
    for (const Member& member : team ? team->Members : List<Member>()) {
        const auto row = New<MembersCell>();
        row->Member = member;
        // The row isn't added yet, so the first member gets 0 + 1 = 1. Ranks follow the order of
        // Members; nothing is sorted here.
        row->Rank = rows.Count() + 1;
        // On the Search tab a guest is one whose faction differs from the team's, and the player
        // is never marked. Elsewhere the member's own flag decides.
        row->useDarkTheme = IsSearchTab() ? member->FactionId != team->factionID && !member->IsYou : member->OutsideFaction;
        row->DataPopulateCallback = Bind(
            this, [](TeamPopup& self, const Ref<ScrollerTileCellView>& cell, const Ptr<ScrollerDataBase>& data, const Ref<SceneObject>&) {
                self.PopulateMembersCell(As<InvasionMembersCellController_r28>(cell), As<MembersCell>(data));
            });
        rows.Add(row);
    }
    members->SetData(rows);
    // The list is rebuilt after each answer; keeping the position spares the player a jump back to
    // the top.
    members->Reset(/*keepPosition=*/true);
}

void TeamPopup::PopulateMembersCell(const Ref<InvasionMembersCellController_r28>& cell, const Ptr<MembersCell>& row)
{
    // As gives null for a cell of another type.
    if (!cell) return;
    // The player is looked up when the cell is filled, not when the rows were made, so the cell
    // gets the present record, or null for someone outside the team.
    cell->Populate(row, SelfIn(ShownTeam()));
    cell->manage = Bind(this, &TeamPopup::ManageMember);
    cell->view = Bind(this, [](TeamPopup& self, const Member& member) {
        constexpr double kHasty = 0.8; // s; the second of two quick taps on what has led here means nobody
        // A tap 0.5 s after opening is dropped, one after 1 s goes through.
        if (Clock::Real() - self.m_openedAt > kHasty) Teams()->OnOpenPlayerInfoProcess(member);
    });
    cell->cellTapped = Bind(this, [](TeamPopup& self) {
        // A tap on one cell closes the action popups of all active cells.
        for (const Ref<SceneObject>& other : self.members->GetActiveCells())
            if (const auto open = other->GetComponent<InvasionMembersCellController_r28>()) open->CloseActionPopup();
    });
    cell->SetActionPopupSpawnPoint(mainContent);
    cell->ExpandCloseButtonSize(mainContent->GetRectTransform());
}

// ---- What happens next, each second

void TeamPopup::ShowDescription()
{
    constexpr double kPause = 90; // s between two questions whether the next phase has come
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    if (!invasions || phase == InvasionPhase::Battling || phase == InvasionPhase::MatchMaking)
        return descriptionText->SetText(ZQXLocalization::Get("!!INVASION_TEAM_INFO_DESCRIPTION_3"));
    // Zero or negative once the phase should have ended.
    const double left = (invasions->timeToNext - TFUtils::ServerTimeUtc()).TotalSeconds();
    if (left <= 0) {
        // 0 means that no wait has begun. The first tick past the end only starts one and returns
        // at the next line: if the clock reads 1000 then, the server is asked at about 1090, again
        // at 1180, and so on. Meanwhile the old text stays.
        if (m_nextAsk == 0) m_nextAsk = Clock::Real() + kPause;
        if (Clock::Real() < m_nextAsk) return;
        m_nextAsk = Clock::Real() + kPause;
        return UpdateTeamInfoData();
    }
    // Time is left again, so the next end of a phase starts with a full pause.
    m_nextAsk = 0;
    const std::string time = FactionR23Util::BuildSeasonDaysString(Saturate<uint32_t>(left));
    const Ptr<InvasionTeam_r28> team = ShownTeam();
    // With a minimum of 10 and 7 members, 3 are missing; without a team all 10 are. Zero or less
    // selects the text for a complete team.
    const int missing = MiscParams::Instance().MinMemberOfInvasionTeam - (team ? team->Members.Count() : 0);
    descriptionText->SetText(IsSearchTab() ? ZQXLocalization::Fill("!!INVASION_TEAM_INFO_DESCRIPTION_4", time)
                             : missing > 0 ? ZQXLocalization::Fill("!!INVASION_TEAM_INFO_DESCRIPTION_1", missing, time)
                                           : ZQXLocalization::Fill("!!INVASION_TEAM_INFO_DESCRIPTION_2", time));
}
