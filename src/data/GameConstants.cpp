#include "data/GameConstants.h"
#include "app/home/MenuType.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "engine/core/Uri.h"

std::string GameConstants::GetMenuTypeDynamicPrefabs(MenuType menu)
{
    static constexpr std::pair<MenuType, const char*> kTemplates[] = {
        {MenuType::FightModal, "frontEnd_battle"},
        {MenuType::Roster, "frontEnd_roster_default"},
        {MenuType::Roster_Default, "frontEnd_roster_default"},
        {MenuType::Gacha, "frontEnd_gacha_main"},
        {MenuType::Alliance, "frontEnd_allianceMain"},
        {MenuType::Store, "frontEnd_store"},
        {MenuType::PVPHub, "frontEnd_versus_hub_r36"},
        {MenuType::PVPOffensiveSS, "frontEnd_versus_offensive_r36"},
        {MenuType::PVPLeaderboard, "frontEnd_pvp_leaderboard"},
        {MenuType::PVPBattleLog, "frontEnd_versus_battle_log_r36"},
        {MenuType::No_Alliance, "frontEnd_allianceNoAlliance"},
        {MenuType::Poster_Detail, "frontEnd_poster_detail"},
        {MenuType::MailboxViewMessage, "frontEnd_mailReveal"},
        {MenuType::MailboxRewardEarned, "frontEnd_mailRewardEarned"},
        {MenuType::PVECircuitSelect, "frontEnd_circuit"},
        {MenuType::PVECircuitSelect_Missions, "frontEnd_circuit"},
        {MenuType::PVETourSelect, "frontEnd_tour_select_r42"},
        {MenuType::PVETourSelect_Missions, "frontEnd_tour_select_r42"},
        {MenuType::Gacha_Result, "frontEnd_gacha_result"},
        {MenuType::Roster_SS, "frontEnd_roster_ss"},
        {MenuType::Inventory, "frontEnd_inventory_grid"},
        {MenuType::Missions, "frontEnd_daily_mission_main"},
        {MenuType::RBEEvent, "frontEnd_rbe_event_list"},
        {MenuType::RBEEvent_Detail, "frontEnd_rbe_event_info_r34"},
        {MenuType::RBEEvent_Rewards, "frontEnd_rbe_rewards"},
        {MenuType::Vip_Room, "frontEnd_vip_room"},
        {MenuType::SBG_Main, "frontEnd_sbg_main"},
        {MenuType::Events, "frontEnd_events_popup"},
        {MenuType::Career, "frontEnd_career_popup"},
        {MenuType::PVEBookSelect, "frontEnd_book_select_r42"},
        {MenuType::LeagueHub, "frontEnd_league_hub_screen"},
        {MenuType::RBELeaderboard, "frontEnd_rbe_event_leaderboard__r44"},
    };
    for (auto [type, name] : kTemplates)
        if (type == menu) return name;
    return {};
}

std::string GameConstants::PortalUrl(std::string_view page) { return SpindleLoadingUtils::GetGlobalSetting("portal_url").append(page); }
std::string GameConstants::PlayerProfileUrl(std::string_view playerId) { return PortalUrl("player/" + EscapeUri(playerId)); }
std::string GameConstants::FactionProfileUrl(std::string_view factionId) { return PortalUrl("faction/" + EscapeUri(factionId)); }
std::string GameConstants::TermsOfServiceUrl() { return SpindleLoadingUtils::GetGlobalSetting("terms_url"); }
std::string GameConstants::PrivacyUrl() { return SpindleLoadingUtils::GetGlobalSetting("privacy_url"); }
std::string GameConstants::SupportContactUrl() { return SpindleLoadingUtils::GetGlobalSetting("support_contact_url"); }
