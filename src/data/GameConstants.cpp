#include "data/GameConstants.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "engine/core/Uri.h"

std::string GameConstants::PortalUrl(std::string_view page)
{
    const std::string portal = SpindleLoadingUtils::GetGlobalSetting("portal_url");
    return portal.empty() ? portal : portal + std::string(page);
}
std::string GameConstants::PlayerProfileUrl(std::string_view playerId) { return PortalUrl("player/" + EscapeUri(playerId)); }
std::string GameConstants::FactionProfileUrl(std::string_view factionId) { return PortalUrl("faction/" + EscapeUri(factionId)); }
std::string GameConstants::TermsOfServiceUrl() { return SpindleLoadingUtils::GetGlobalSetting("terms_url"); }
std::string GameConstants::PrivacyUrl() { return SpindleLoadingUtils::GetGlobalSetting("privacy_url"); }
std::string GameConstants::SupportContactUrl() { return SpindleLoadingUtils::GetGlobalSetting("support_contact_url"); }
