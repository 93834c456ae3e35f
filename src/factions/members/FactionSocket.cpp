#include "factions/members/FactionSocket.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Text.h"
#include "engine/core/Uri.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

std::string FactionHubAddress(const std::string& hubUrl, const std::string& privateIp)
{
    const std::string& userId = PlayerInfoScript::Player().ID;
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance;
    if (userId.empty() || !faction || Trim(faction->ID).empty()) return {};
    return hubUrl + "?userId=" + EscapeUri(userId) + "&factionId=" + EscapeUri(faction->ID) + "&privateIp=" + EscapeUri(privateIp) +
           "&access_token=" + EscapeUri(PlayerInfoScript::Instance()->lobbyAccessToken);
}
