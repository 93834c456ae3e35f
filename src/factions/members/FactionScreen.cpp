#include "factions/members/FactionScreen.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/feud/FeudWays.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionEditController.h"
#include "factions/members/FactionPerksData.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionRequests.h"
#include "factions/members/FactionRosterController.h"
#include "factions/members/FactionTileController_r23.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionScreen)
{
    FIELDS(factionTile, recruitingMessage, rosterController, buttonParent, joinParent, requestParent, closedParent)
    FIELDS(joinButton, requestButton)
    OPTIONAL_FIELDS(xpToNextLevel, xpProgress, xpProgressImage, factionType, totalHelpsValue, lastFeudRankValue, lastFeudScoreValue)
    OPTIONAL_FIELDS(
        searchParent, LeagueRequireParent, feudButton, goEditButton, goMassMessageButton, recruitingMessageButton, requestTooltipButton)
    BUTTONS(OnBackClicked, OnClickEdit, OnClickEditRecruitingMessage, OnClickMassMessage, OnClickSearch, onClickGoToFeud)
    BUTTONS(OnClickJoin, OnclickCloseFaction, OnClickRequest, OnClickRequestTooltip, OnShowLeagueRequireClicked, OnClickQuit)
}

void FactionScreen::Setup()
{
    using namespace ICMultiplayerEvent;
    onProcessPlayerAlliance += Bind(this, &FactionScreen::OnProcessPlayerAlliance);
    onProcessUpdateAllianceData += Bind(this, &FactionScreen::OnProcessUpdateAllianceData);
    onProcessTransferOwnership += Bind(this, &FactionScreen::OnTransferOwnership);
    onProcessAddAllianceMember += Bind(this, &FactionScreen::OnMemberAdded);
    onProcessRemoveAllianceMember += Bind(this, &FactionScreen::OnMemberRemoved);
    onProcessAllianceJoinRequestAccepted += Bind(this, &FactionScreen::OnJoinRequestAccepted);
    onUpdatedFactionRole += Bind(this, &FactionScreen::OnRoleChanged);
}
void FactionScreen::OnDestroyed()
{
    using namespace ICMultiplayerEvent;
    onProcessPlayerAlliance -= Bind(this, &FactionScreen::OnProcessPlayerAlliance);
    onProcessUpdateAllianceData -= Bind(this, &FactionScreen::OnProcessUpdateAllianceData);
    onProcessTransferOwnership -= Bind(this, &FactionScreen::OnTransferOwnership);
    onProcessAddAllianceMember -= Bind(this, &FactionScreen::OnMemberAdded);
    onProcessRemoveAllianceMember -= Bind(this, &FactionScreen::OnMemberRemoved);
    onProcessAllianceJoinRequestAccepted -= Bind(this, &FactionScreen::OnJoinRequestAccepted);
    onUpdatedFactionRole -= Bind(this, &FactionScreen::OnRoleChanged);
}

Routine FactionScreen::PushRoutine(Ptr<ScreenInfo> info)
{
    m_isEntering = false;
    Populate(info->Get<Ptr<AllianceData>>(infoKey_Faction));
    co_await UIScreen::PushRoutine(info);
}
void FactionScreen::OnFocus()
{
    bMenuActive = true;
    UIScreen::OnFocus();
    PreventTweens = false;
}

bool FactionScreen::IsOwn() const
{
    return AllianceManager::IsInFaction() && Alliance && AllianceManager::Instance()->PlayerAlliance->ID == Alliance->ID;
}

// ---- What it shows

void FactionScreen::Populate(const Ptr<AllianceData>& faction)
{
    Alliance = faction;
    FillHeader();
    ShowRoads();
    RefreshMemberList();
    m_refresh.Stop();
    if (!IsOwn()) return;
    AllianceManager& factions = *AllianceManager::Instance();
    const double age = factions.GetPlayerFactionDataUpdateDelta().TotalSeconds();
    const bool isOld = factions.IsPlayerFactionDataUpdateRequired();
    const auto show = Bind(this, [](FactionScreen& self, bool, const Value&) {
        if (!self.rosterController) return; // the screen is going
        self.rosterController->UpdateAllMemberTileInfo();
        self.ShowHelps();
    });
    Multiplayer::GetFactionHealCounter(show)->Execute();
    m_refresh = StartRoutine(KeepFresh(isOld ? 0 : AllianceManager::PlayerFactionUpdateCycle() - float(age)));
}

void FactionScreen::FillHeader()
{
    factionTile->Populate(New<FactionTileData>(Alliance), /*showStatus=*/false);
    factionTile->DisableScaleOnClick(); // it leads nowhere
    Write(recruitingMessage, Text::Literal(Alliance->Description));
    Write(xpToNextLevel, Grouped(Alliance->Level));
    Write(xpProgress, FactionPerksDataManager::GetFactionExpStrings(Alliance->XP, Alliance->XPtoNext()));
    if (xpProgressImage) xpProgressImage->SetFillAmount(Alliance->GetExpPercent());
    ShowHelps();
    Write(lastFeudRankValue, FactionTileController_r23::FeudRankText(Alliance->factionRank));
    Write(lastFeudScoreValue, Alliance->factionScore == -1 ? "-" : ZQXLocalization::GetFormattedNumber(Alliance->factionScore));
    const FactionEditController::RecruitmentStatus& status = FactionEditController::GetRecruitmentStatus(Alliance->RecruitmentStatus);
    if (status.serverParam == Alliance->RecruitmentStatus) Write(factionType, ZQXLocalization::Get(status.title));
}
void FactionScreen::ShowHelps() { Write(totalHelpsValue, Grouped(Alliance->helpsCount.Get("total"))); }

// What leads into the faction, or around in the player's own.
void FactionScreen::ShowRoads()
{
    const bool isOwn = IsOwn(), fitsLeague = PlayerInfoScript::League().CurrentLeagueLevel() >= Alliance->leagueReq;
    const auto isStatus = [&](std::string_view status) { return !isOwn && Alliance->RecruitmentStatus == status; };
    Switch(buttonParent, isOwn);
    Switch(searchParent, isOwn);
    Switch(feudButton, isOwn && FeudWays::IsOn());
    Switch(joinParent, isStatus(AllianceData::FACTION_TYPE_ID_OPEN));
    Switch(requestParent, isStatus(AllianceData::FACTION_TYPE_ID_REQUEST));
    Switch(closedParent, isStatus(AllianceData::FACTION_TYPE_ID_CLOSED));
    Switch(LeagueRequireParent, !isOwn && !fitsLeague);
    joinButton->SetInteractable(fitsLeague);
    if (!isOwn) UpdateJoinRequestButton();
}

void FactionScreen::UpdateJoinRequestButton()
{
    const bool isAllowed = PlayerInfoScript::Player().CanMakeNewRequest(Alliance->ID);
    requestButton->SetInteractable(isAllowed);
    Switch(requestTooltipButton, !isAllowed);
    const bool isPending = AllianceManager::Instance()->IsPendingApplication(Alliance->ID);
    Write(requestButton->GetComponentBelow<Text>(),
        ZQXLocalization::Get(isPending ? "!!ALLIANCE_REQUESTED_LABEL" : "!!FACTION_JOIN_REQUEST"));
}

void FactionScreen::UpdateButtonsByPlayerPermission()
{
    const Ptr<AllianceUserData> self = IsOwn() ? AllianceManager::Instance()->GetSelf() : nullptr;
    const auto role = FactionPermissionsDataManager::GetMemberPermissions(self);
    const bool writesToAll = self && (self->Role == AllianceManager::ROLE_LEADER || self->Role == AllianceManager::ROLE_COLEADER ||
                                         self->Role == AllianceManager::ROLE_OFFICER);
    Switch(goEditButton, role && (role->EditFactionStatus || role->EditFactionDetails));
    Switch(goMassMessageButton, role && writesToAll && Alliance->MemberIds.Count() > 1);
    Switch(recruitingMessageButton, role && role->EditFactionDetails);
}

void FactionScreen::RefreshMemberList()
{
    rosterController->refreshRosterList(Alliance);
    UpdateButtonsByPlayerPermission();
}

// For as long as the player's own faction is shown.
Routine FactionScreen::KeepFresh(float firstWait)
{
    if (firstWait > 0) co_await Seconds(firstWait);
    while (IsOwn()) {
        co_await Until([] { return !ICMultiplayer::IsBlocked(); });
        Multiplayer::ExecuteWithBlocking(Multiplayer::GetPlayerAlliance());
        co_await Seconds(AllianceManager::PlayerFactionUpdateCycle());
    }
}

// ---- What happens meanwhile

void FactionScreen::OnProcessUpdateAllianceData()
{
    if (IsOwn()) Populate(AllianceManager::Instance()->PlayerAlliance);
}
void FactionScreen::OnTransferOwnership(const std::string& before, const std::string& now)
{
    rosterController->UpdateMemberTileInfo({before, now});
    UpdateButtonsByPlayerPermission();
}
void FactionScreen::OnMemberAdded(const Ptr<AllianceUserData>&)
{
    UpdateFactioninfo();
    if (IsOwn()) AllianceManager::Instance()->ForceUpdate = true; // of the newcomer only the name is known yet
}
void FactionScreen::UpdateFactioninfo()
{
    if (!IsOwn()) return ShowRoads(); // he may have left another one
    Alliance = AllianceManager::Instance()->PlayerAlliance;
    FillHeader();
    RefreshMemberList();
}
void FactionScreen::OnJoinRequestAccepted(const std::string&, const std::string&)
{
    if (UIManager::Instance()->GetAllScreens().Contains(this)) CloseScreen();
    Multiplayer::GetPlayerFaction()->Execute();
}

// ---- Buttons

void FactionScreen::OnClickEdit()
{
    if (std::exchange(bMenuActive, false)) UIManager::Instance()->QueuePush("frontEnd_allianceCreate", New<ScreenInfo>());
}

void FactionScreen::OnClickSearch()
{
    AllianceManager::Instance()->IsNotBackPopupFaction = true;
    UIManager::Instance()->QueuePush("frontEnd_allianceSearch");
}

void FactionScreen::onClickGoToFeud() { FeudWays::Enter(); }

void FactionScreen::OnClickEditRecruitingMessage()
{
    constexpr int kLongest = 140;
    SimplePopupController::Instance()->ShowInput(ZQXLocalization::Get("!!FACTION_RECRUITING_MESSAGE"),
        Bind(this, &FactionScreen::SendRecruitingMessage), nullptr, SimplePopupController::PopupPriority::Normal,
        ZQXLocalization::Get("!!BUTTON_CONFIRM"), {}, SimplePopupController::InputFieldConfig{kLongest, Alliance->Description});
}
void FactionScreen::SendRecruitingMessage()
{
    const std::string text = ProfanityFilterDataManager::Instance().ReplaceProfanity(SimplePopupController::Instance()->GetInputValue());
    Multiplayer::ExecuteWithBlocking(Multiplayer::SetAllianceDescription(Alliance->ID, text, [](bool isSaved, const Value&) {
        if (!isSaved) Toast("!!ALLIANCE_MOTD_DENY_TITLE"); // he has lost his role meanwhile
    }));
    LKAnalyticsManager::TrackAllianceAttributeDataV2("edit_recruiting _message");
}
