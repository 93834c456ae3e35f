#include "factions/members/FactionRosterController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionMemberTileController.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionRosterController)
{
    FIELDS(MScrollers)
    OPTIONAL_FIELDS(orderText, orderMenu, turnArrow)
    BUTTONS(OnClickOrder, OnClickTurn)
}

static std::string PlayerId() { return PlayerInfoScript::Player().ID; }

// ---- Time

Duration FactionRosterController::GetDeltaTime(const DateTime& time) { return TFUtils::ServerTimeUtc() - time; }

std::string FactionRosterController::GetTimeAgo(const DateTime& time)
{
    const Duration age = GetDeltaTime(time);
    // Seconds() is only the part below a minute, so a time whole minutes ahead reads as 0 seconds ago.
    if (!time.IsSet() || age.Seconds() < 0) return "X Seconds Ago";
    auto text = [](int count, std::string_view unit) { return ZQXLocalization::Fill(unit, count); };
    if (age.Days() >= 1) return text(age.Days(), age.Days() == 1 ? "!!DAY_AGO" : "!!DAYS_AGO");
    if (age.Hours() >= 1) return text(age.Hours(), age.Hours() == 1 ? "!!HR_AGO" : "!!HRS_AGO");
    if (age.Minutes() >= 1) return text(age.Minutes(), "!!MIN_AGO");
    return text(age.Seconds(), "!!SEC_AGO");
}

// ---- The list

// The members that are known, the strongest first; each learns his place.
FactionRosterController::Members FactionRosterController::Count()
{
    Members members;
    for (const std::string& id : alliance->MemberIds)
        if (const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(id)) members.Add(member);
    StableSort(members, [](const Ptr<AllianceUserData>& a, const Ptr<AllianceUserData>& b) { return a->PlayerPower > b->PlayerPower; });
    for (int i = 0; i < members.Count(); ++i) members[size_t(i)]->PlayerRankInFaction = i + 1;
    return members;
}

void FactionRosterController::Sort(Members& members) const
{
    const auto isBefore = [order = m_order](const Ptr<AllianceUserData>& a, const Ptr<AllianceUserData>& b) {
        switch (order) {
        case Order::Power: return false; // they come so
        case Order::Name: return CompareLinguistic(a->Name, b->Name) < 0;
        case Order::Role: return a->Rank < b->Rank;
        case Order::LastOnline: return a->LastOnline > b->LastOnline;
        }
        return false;
    };
    StableSort(members, isBefore);
    if (m_isTurned) std::ranges::reverse(members);
}

void FactionRosterController::refreshRosterList(const Ptr<AllianceData>& faction)
{
    alliance = faction;
    mRosterList.clear();
    const AllianceManager& factions = *AllianceManager::Instance();
    const Ptr<AllianceUserData> self = factions.GetSelf();
    const bool mayNudge = self && faction->MemberIds.Contains(self->Id) && FactionManager_r47::ShouldShowNudgeButton(self);
    const auto role = FactionPermissionsDataManager::GetMemberPermissions(self);
    const bool isOwn = AllianceManager::IsInFaction() && factions.PlayerAlliance->ID == faction->ID;
    if (isOwn && role && role->MemberAccept && !OnSelectedMember)
        for (const std::string& id : faction->PendingJoinUserIds)
            if (const Ptr<AllianceUserData> applicant = factions.GetAllianceUserData(id)) AddMember(applicant, /*invited=*/true, false);
    Members members = Count();
    Sort(members);
    for (const Ptr<AllianceUserData>& member : members)
        if (!OnSelectedMember || member->Id != PlayerId()) AddMember(member, /*invited=*/false, mayNudge);
    OnSelectedMember(mRosterList.empty() ? "UNAVAILABLE" : "AVAILABLE");
    MScrollers->SetData(mRosterList);
    MScrollers->Reset();
    Write(orderText, ZQXLocalization::Get("!!FACTION_ORDER_" + ToUpper(NameOf(m_order))));
}

void FactionRosterController::AddMember(const Ptr<AllianceUserData>& member, bool invited, bool mayNudge)
{
    if (invited) member->PlayerRankInFaction = AllianceUserData::kNoRank;
    const auto row = New<FactionMemberTileData>();
    row->UserData = member;
    row->rosterController = this;
    row->alliance = alliance;
    row->myEntry = member->Id == PlayerId();
    row->Invited = invited;
    row->isEnableNudge = mayNudge;
    if (OnSelectedMember) row->isSelected = nudgeSelectedIDs.Contains(member->Id);
    row->onClick = Bind(this, &FactionRosterController::OnClickMemberTile);
    row->DataPopulateCallback = Bind(this, &FactionRosterController::Fill);
    mRosterList.Add(row);
}

void FactionRosterController::Fill(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject>)
{
    if (const Ref<FactionMemberTileController> tile = As<FactionMemberTileController>(cell)) tile->Populate(As<FactionMemberTileData>(row));
}

void FactionRosterController::OnClickMemberTile(Ptr<FactionMemberTileData> row)
{
    if (OnSelectedMember) return OnSelectedMember(row->UserData->Id);
    FactionPlayerProfileController::OpenPlayerProfile(row->UserData->Id, alliance, row->Invited);
}

void FactionRosterController::SetNudgeID(const std::string& id)
{
    if (id == "CLEAR_DATA") nudgeSelectedIDs.clear();
    else if (!nudgeSelectedIDs.Remove(id)) nudgeSelectedIDs.Add(id);
}

// ---- Its order

void FactionRosterController::OnClickOrder()
{
    List<DropDownMenu::Choice> choices;
    for (int order = 0; order <= int(Order::LastOnline); ++order)
        choices.Add({order, ZQXLocalization::Get("!!FACTION_ORDER_" + ToUpper(NameOf(Order(order))))});
    orderMenu->Fill(choices, int(m_order), Bind(this, &FactionRosterController::SetOrder));
    orderMenu->Toggle();
}
void FactionRosterController::SetOrder(int order)
{
    m_order = Order(order);
    refreshRosterList(alliance);
}
void FactionRosterController::OnClickTurn()
{
    m_isTurned = !m_isTurned;
    if (turnArrow) turnArrow->SetLocalScale({1, m_isTurned ? -1.0f : 1.0f, 1});
    refreshRosterList(alliance);
}

// ---- What happens meanwhile

void FactionRosterController::UpdateAllMemberTileInfo() { MScrollers->Refresh(); }

void FactionRosterController::UpdateMemberTileInfo(const List<std::string>& memberIds)
{
    for (const Ref<SceneObject>& cell : MScrollers->GetActiveCells()) {
        const Ref<FactionMemberTileController> tile = cell->GetComponent<FactionMemberTileController>();
        const Ptr<FactionMemberTileData> row = tile ? As<FactionMemberTileData>(tile->data) : nullptr;
        if (row && memberIds.Contains(row->UserData->Id)) tile->Populate(row);
    }
}

// Only while the list shows the player's faction: below the head of another one its members would be out of place.
void FactionRosterController::ShowOwnAnew()
{
    const Ptr<AllianceData> own = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    if (own && alliance && alliance->ID == own->ID) refreshRosterList(own);
}

void FactionRosterController::OnMemberChanged(const Ptr<AllianceUserData>& member, const std::string&)
{
    UpdateMemberTileInfo({member->Id});
}
void FactionRosterController::OnMemberRemoved(const std::string& factionId, const std::string& memberId, bool)
{
    if (!AllianceManager::IsInFaction() || AllianceManager::Instance()->PlayerAlliance->ID != factionId) return;
    OnSelectedMember(memberId);
    ShowOwnAnew();
}

void FactionRosterController::OnFactionCame(AllianceProcessResult result)
{
    if (result < AllianceProcessResult::Error) ShowOwnAnew();
}

void FactionRosterController::OnCreated()
{
    using namespace ICMultiplayerEvent;
    onProcessPlayerAlliance += Bind(this, &FactionRosterController::OnFactionCame);
    onProcessAllianceApplicationReceived += Bind(this, &FactionRosterController::OnKnocked);
    onProcessRejectAllianceInviteSent += Bind(this, &FactionRosterController::OnKnocked);
    onProcessApproveAllianceInviteSent += Bind(this, &FactionRosterController::OnAccepted);
    onProcessAddAllianceMember += Bind(this, &FactionRosterController::OnMemberAdded);
    onProcessRemoveAllianceMember += Bind(this, &FactionRosterController::OnMemberRemoved);
    onProcessSetMemberRankV2 += Bind(this, &FactionRosterController::OnMemberChanged);
}
void FactionRosterController::OnDestroyed()
{
    using namespace ICMultiplayerEvent;
    onProcessPlayerAlliance -= Bind(this, &FactionRosterController::OnFactionCame);
    onProcessAllianceApplicationReceived -= Bind(this, &FactionRosterController::OnKnocked);
    onProcessRejectAllianceInviteSent -= Bind(this, &FactionRosterController::OnKnocked);
    onProcessApproveAllianceInviteSent -= Bind(this, &FactionRosterController::OnAccepted);
    onProcessAddAllianceMember -= Bind(this, &FactionRosterController::OnMemberAdded);
    onProcessRemoveAllianceMember -= Bind(this, &FactionRosterController::OnMemberRemoved);
    onProcessSetMemberRankV2 -= Bind(this, &FactionRosterController::OnMemberChanged);
}
