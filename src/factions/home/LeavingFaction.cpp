// FactionManager_r47: leaving the faction, and what a role may do.
#include "factions/home/FactionManager_r47.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/FactionReports.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionRequests.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/UIManager.h"

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }

// ---- Leaving

static bool IsOwn(const AllianceData& faction) { return faction.Owner == PlayerInfoScript::Player().ID; }

// The highest role takes over, and of equal ones the strongest player; null when nobody else is known.
static Ptr<AllianceUserData> FindSuccessor(const AllianceData& faction)
{
    Ptr<AllianceUserData> best;
    for (const std::string& id : faction.MemberIds) {
        const Ptr<AllianceUserData> member = id == faction.Owner ? nullptr : AllianceManager::Instance()->GetAllianceUserData(id);
        if (!member || (best && member->Rank > best->Rank)) continue;
        if (!best || member->Rank < best->Rank || member->PlayerPower > best->PlayerPower) best = member;
    }
    return best;
}

// Who leads hears who will do so after him. Only who is there at the end of a feud shares in what the faction wins.
static std::string WithLosses(std::string question)
{
    const Ptr<AllianceData>& faction = AllianceManager::Instance()->PlayerAlliance;
    if (const Ptr<AllianceUserData> next = faction && IsOwn(*faction) ? FindSuccessor(*faction) : nullptr)
        question += "\n\n" + ZQXLocalization::Fill("!!ALLIANCE_CONFIRM_LEAD_TRANSFER_DESC", Text::Literal(next->Name));
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const bool hasFought = feuds && feuds->curState() != FactionFeudManager::Inactive && feuds->warScorePersonal > 0;
    return hasFought ? std::move(question) + "\n\n" + Localized("!!ALLIANCE_CONFIRM_LEAVE_FEUD") : std::move(question);
}

static bool IsAlone() { return AllianceManager::Instance()->PlayerAlliance->MemberIds.Count() == 1; }

static void WarnOfBoss(Callback<> leave, Callback<> stays)
{
    using Popup = WarningPopup_R53;
    const auto config = New<WarningPopupConfig>();
    config->title = Localized("!!R53_QUIT_FACTION_CONFIRM_HEADER");
    const std::string end = IsAlone() ? "\n\n" + Localized("!!ALLIANCE_CONFIRM_LEAVE_WITH_THE_LAST_MEMBER") : "";
    config->desc = WithLosses(Localized("!!R53_QUIT_FACTION_CONFIRM_TEXT") + end);
    config->spriteAlternative = Popup::IconSpriteType::Missing;
    config->buttonRightConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = Localized("!!BUTTON_OK"),
        .spriteAlternative = Popup::ButtonSpriteType::Green,
        .audioClipAlternative = Popup::AudioClipType::OK_Repopulate,
        .callback = std::move(leave)});
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{
        .text = Localized("!!BUTTON_CANCEL"), .spriteAlternative = Popup::ButtonSpriteType::Red, .callback = std::move(stays)});
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}

void FactionManager_r47::LeaveFaction(Callback<bool, const Value&> left, Callback<> stays)
{
    const Callback<> leave = Bind(this, [left](FactionManager_r47& self) { self.QuitAlliance(left); });
    if (const Ref<BossEventManager>& boss = BossEventManager::Instance(); boss && boss->BossEventUnlocked && boss->InBattleBossPhase())
        return WarnOfBoss(leave, stays);
    SimplePopupController::Instance()->ShowPromptFaction(Localized("!!ALLIANCE_CONFIRM_LEAVE_TITLE"),
        WithLosses(Localized(IsAlone() ? "!!ALLIANCE_CONFIRM_LEAVE_WITH_THE_LAST_MEMBER" : "!!ALLIANCE_CONFIRM_LEAVE")), leave, stays,
        Localized("!!ALLIANCE_LEAVE"), Localized("!!ALLIANCE_STAY"));
}

void FactionManager_r47::QuitAlliance(const Callback<bool, const Value&>& left)
{
    SimplePopupController::Instance()->ResetSpritePromptFaction();
    if (!AllianceManager::IsInFaction()) return;
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance;
    LKAnalyticsManager::TrackAllianceDataV2("Leave");
    const bool handsOver = faction->MemberIds.Count() > 1 && IsOwn(*faction);
    const Ptr<AllianceUserData> next = handsOver ? FindSuccessor(*faction) : nullptr;
    if (handsOver) AllianceManager::Instance()->RankToastDisabled = true; // his own role changes on the way out
    const Ptr<TFServerOp> request = handsOver ? Multiplayer::LeaderLeaveAlliance(faction->ID, next ? next->Id : "", left)
                                              : Multiplayer::LeaveAlliance(faction->ID, left);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

// ---- Roles

bool FactionManager_r47::CanChangeRole(const Ptr<AllianceUserData>& user, const Ptr<AllianceUserData>& mydata)
{
    return user && mydata && AllianceUserData::RoleToRank(mydata->Role) < AllianceUserData::RoleToRank(user->Role);
}

bool FactionManager_r47::ShouldShowNudgeButton(const Ptr<AllianceUserData>& member)
{
    const auto role = FactionPermissionsDataManager::GetMemberPermissions(member);
    return role && role->EnableNudge;
}
bool FactionManager_r47::ShouldShowNudgeButton(const std::string& factionId)
{
    const Ptr<AllianceUserData> self = AllianceManager::Instance()->GetSelf();
    return !factionId.empty() && self && self->allianceData && self->allianceData->ID == factionId && ShouldShowNudgeButton(self);
}
