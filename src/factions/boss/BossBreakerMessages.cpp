// What the server says of the superstars' skills against the boss.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/FactionEvents.h"
#include "net/Granted.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/SuperstarReports.h"

static Ptr<WrestlerItem> FindLearner(const Value& news)
{
    const std::string id = TFUtils::LoadString(news, "ss_id", "");
    return PlayerInfoScript::Resources().Wrestlers.Find([&](const Ptr<WrestlerItem>& one) { return one->Form->ID == id; });
}

static void OnBreakerUpgraded(MessageCursor data)
{
    const Value news = data.Current();
    if (!news.IsMap()) return;
    const std::string id = TFUtils::LoadString(news, "ID", "");
    const int level = TFUtils::LoadInt(news, "level", 1);
    if (const Ptr<WrestlerItem> superstar = FindLearner(news)) {
        superstar->UpdateBossBreaker(id, level);
        LKAnalyticsManager::TrackSuperstarProgression(std::string(superstar->Form->GroupID()),
            LKAnalyticsManager::GetAbilityData(*superstar), superstar->Talent(), superstar->Level(),
            LKAnalyticsManager::GetPlayerStats(*superstar), LKAnalyticsManager::SuperStarProgressionType::BOSS_BREAKER_UPGRADE, id);
        if (FBLobbyManager_R53::HasInstance()) FBLobbyManager_R53::Instance()->WrestlerUpgradeBossBreaker(superstar);
    }
    ICMultiplayerEvent::OnBossBreakerUpgraded(id, level);
}

static void OnBreakerEquipped(MessageCursor data)
{
    const Value news = data.Current();
    if (!news.IsMap()) return;
    const std::string id = TFUtils::LoadString(news, "BBEquip", "");
    if (const Ptr<WrestlerItem> superstar = FindLearner(news)) {
        superstar->EquipBossBreaker(id);
        if (FBLobbyManager_R53::HasInstance()) FBLobbyManager_R53::Instance()->WrestlerEquipBossbreaker(superstar);
    }
    ICMultiplayerEvent::OnBossBreakerEquipped(id);
}

static constexpr RefusalText kBreakerRefusals[] = {{0, "!!BOSS_BREAKERS", "!!BOSS_BREAKER_REFUSED"}};

static const bool s_addedBreakers = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::UPGRADE_BOSS_BREAKER, Granted(OnBreakerUpgraded, kBreakerRefusals));
    hub.On(ICMPMessageType::EQUIP_BOSS_BREAKER, Granted(OnBreakerEquipped, kBreakerRefusals));
});
