// AllianceManager: what officers do.
#include "factions/members/AllianceManager.h"

#include "app/home/ScreenQueries.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/FactionReports.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "factions/members/FactionRequests.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/WarningPopup_R53.h"

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }

static void Ask(const char* title, const std::string& body, const char* yes, Callback<> then)
{
    SimplePopupController::Instance()->ShowPrompt(
        Localized(title), body, std::move(then), nullptr, Localized(yes), Localized("!!BUTTON_CANCEL"));
}

static void CloseProfile()
{
    if (const Ref<FactionPlayerProfileController> profile = FindOnStack<FactionPlayerProfileController>()) profile->CloseScreen();
}

// ---- Roles

// Both are known, and the player's role is the higher one.
static bool IsAbove(const Ptr<AllianceUserData>& player, const Ptr<AllianceUserData>& member)
{
    return player && member && AllianceUserData::RoleToRank(player->Role) < AllianceUserData::RoleToRank(member->Role);
}

static std::string AskForRole(const char* key, const std::string& member, const std::string& role)
{
    const auto row = FactionPermissionsDataManager::Instance().GetData(role);
    return ReplaceAll(ReplaceAll(Localized(key), "<new_role>", row ? row->Name() : role), "<target_user>", Text::Literal(member));
}

void AllianceManager::PromoteUser(const std::string& memberId, const std::string& memberName)
{
    const Ptr<AllianceUserData> member = GetAllianceUserData(memberId);
    if (!IsAbove(GetSelf(), member)) return;
    if (FactionPermissionsDataManager::Instance().IsNewRoleIsHighestRank(member, PlayerAlliance->Level))
        return Ask("!!ALLIANCE_CONFIRM_LEAD_TRANSFER",
            ZQXLocalization::Fill("!!ALLIANCE_CONFIRM_LEAD_TRANSFER_DESC", Text::Literal(memberName)), "!!ALLIANCE_TRANSFER",
            Bind(this, [memberId](AllianceManager& self) { self.TransferLeadership(memberId); }));
    const std::string role = AllianceUserData::GetPromotedRole(member, PlayerAlliance->Level);
    const auto promote = [id = PlayerAlliance->ID, memberId, role] {
        Multiplayer::PromoteAllianceMember_V2(id, memberId, role)->Execute();
        CloseProfile();
    };
    Ask("!!FACTION_CONFIRM_PROMOTE_TITLE", AskForRole("!!FACTION_CONFIRM_PROMOTE_DESC", memberName, role), "!!ALLIANCE_PROMOTE", promote);
}

void AllianceManager::DemoteUser(const std::string& memberId)
{
    const Ptr<AllianceUserData> member = GetAllianceUserData(memberId);
    const std::string lowest = FactionPermissionsDataManager::Instance().GetLowestRole();
    if (!IsAbove(GetSelf(), member) || AllianceUserData::RoleToRank(member->Role) >= AllianceUserData::RoleToRank(lowest)) return;
    const std::string role = AllianceUserData::GetDemotedRole(member, PlayerAlliance->Level);
    const auto demote = [id = PlayerAlliance->ID, memberId, role] {
        Multiplayer::DemoteAllianceMember_V2(id, memberId, role)->Execute();
        CloseProfile();
    };
    Ask("!!FACTION_CONFIRM_DEMOTE_TITLE", AskForRole("!!FACTION_CONFIRM_DEMOTE_DESC", member->Name, role), "!!ALLIANCE_DEMOTE", demote);
}

void AllianceManager::TransferLeadership(const std::string& memberId)
{
    if (!PlayerAlliance->MemberIds.Contains(memberId)) // he has left while the player was asked
        return SimplePopupController::Instance()->ShowMessage(
            Localized("!!ERROR_TRANSFER_TITLE"), Localized("!!ERROR_TRANSFER_NOT_IN_ALLIANCE"), true);
    Multiplayer::ExecuteWithBlocking(Multiplayer::TransferLeadership(PlayerAlliance->ID, memberId));
    CloseProfile();
    LKAnalyticsManager::TrackAllianceDataV2("Assign Rank");
}

// ---- Who stays, and who comes

void AllianceManager::KickUser(const std::string& memberId)
{
    const Ptr<AllianceUserData> member = GetAllianceUserData(memberId);
    if (!member) return;
    const Callback<> kick = Bind(this, [memberId](AllianceManager& self) { self.OnKickMember(memberId); });
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (!boss || !boss->BossEventUnlocked || !boss->InBattleBossPhase())
        return Ask("!!FACTION_CONFIRM_KICK_TITLE",
            ZQXLocalization::FillTag("!!FACTION_CONFIRM_KICK_DESC", "<target_user>", Text::Literal(member->Name)), "!!ALLIANCE_KICK", kick);

    using Popup = WarningPopup_R53;
    const auto config = New<WarningPopupConfig>();
    config->title = Localized("!!R53_KICK_PLAYER_CONFIRM_HEADER");
    config->desc = ZQXLocalization::FillTag("!!R53_KICK_PLAYER_CONFIRM_TEXT", "<target_user>", Text::Literal(member->Name));
    config->spriteAlternative = Popup::IconSpriteType::Missing;
    config->buttonRightConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = Localized("!!BUTTON_OK"),
        .spriteAlternative = Popup::ButtonSpriteType::Green,
        .audioClipAlternative = Popup::AudioClipType::OK_Repopulate,
        .callback = kick});
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = Localized("!!BUTTON_CANCEL"),
        .spriteAlternative = Popup::ButtonSpriteType::Red,
        .audioClipAlternative = Popup::AudioClipType::None});
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}

void AllianceManager::OnKickMember(const std::string& memberId)
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::KickAllianceMember(PlayerAlliance->ID, memberId));
    CloseProfile();
}

void AllianceManager::AcceptJoinRequest(const std::string& memberId)
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::ApproveAllianceApplication(PlayerAlliance->ID, memberId));
    CloseProfile();
}
void AllianceManager::RejectJoinRequest(const std::string& memberId)
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::RejectAllianceApplication(PlayerAlliance->ID, memberId));
    CloseProfile();
}
