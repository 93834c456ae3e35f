#include "factions/members/FactionSocket.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Text.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

std::string FactionHubAddress(const std::string& hubUrl, const std::string& privateIp)
{
    const std::string& userId = PlayerInfoScript::Player().ID;
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance;
    if (userId.empty() || !faction || Trim(faction->ID).empty()) return {};
    return hubUrl + "?userId=" + userId + "&factionId=" + faction->ID + "&privateIp=" + privateIp +
           "&access_token=" + PlayerInfoScript::Instance()->lobbyAccessToken;
}
