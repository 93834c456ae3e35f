#include "factions/invasion/map/InvasionCityCountdowns.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/DateTime.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/members/AllianceLogoData.h"
#include "net/RequestBuilder.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionMapCityTakeOverController_R28)
{
    TEMPLATE("Prefabs/Invasion/TakeOver");
    FIELDS(icon_Flag, txt_TimeCountDown)
}
DESCRIBE(InvasionMapCityUndercontructController_R28)
{
    TEMPLATE("Prefabs/Invasion/UnderContructor");
    FIELDS(txt_TimeCountDown)
}
DESCRIBE(InvasionMapTakeOverPopover_r28)
{
    TEMPLATE("Prefabs/Invasion/TakeOverPopover");
    FIELDS(takeOverText)
}

static std::string CountDownTo(const char* text, int64_t end)
{
    return ZQXLocalization::Fill(text, InvasionR28Util::TimeLeft(DateTime::FromUnix(end)));
}
static bool IsAhead(int64_t moment) { return moment > 0 && InvasionR28Util::SecondsLeft(DateTime::FromUnix(moment)) > 0; }

// ---- Won

void InvasionMapCityTakeOverController_R28::OnEnabled()
{
    m_asks = false; // a question that was still to come has ended with the last time
    StartRoutine(ShowIconRoutine());
    EverySecond(this, &InvasionMapCityTakeOverController_R28::ShowTime);
}
void InvasionMapCityTakeOverController_R28::Populate(const Ptr<InvasionElementData_R28>& city)
{
    invasionElementData_R28 = city;
    ShowTime();
}

// The symbols of the factions come some time after the map.
Routine InvasionMapCityTakeOverController_R28::ShowIconRoutine()
{
    const auto map = [] { return PlayerInfoScript::Instance()->invasionMapData_R28; };
    co_await Until([&] { return invasionElementData_R28 && map() && !map()->ListSyndicateSymbol.empty(); });
    const int position = map()->ListTeamPositionRotate.Get(invasionElementData_R28->owner_team_id_tmp, 0);
    const std::string symbol = map()->ListSyndicateSymbol.Get(position, "");
    if (symbol.empty()) co_return;
    icon_Flag->SetColor(Color());
    if (const Ptr<Sprite> sprite = AllianceLogoDataManager::GetSprite(symbol)) icon_Flag->SetSprite(sprite);
    else AllianceLogoDataManager::LoadLogoIconFromODL(symbol, icon_Flag);
}

void InvasionMapCityTakeOverController_R28::ShowTime()
{
    if (!invasionElementData_R28) return;
    const int64_t end = invasionElementData_R28->ClientTakenTime();
    Write(txt_TimeCountDown, CountDownTo("!!INVASION_CITY_NODE_TAKE_OVER_IN", end));
    if (!IsAhead(end) && !std::exchange(m_asks, true)) StartRoutine(AskWhoseItIs());
}

// The server tells of it only with somebody's next attack.
Routine InvasionMapCityTakeOverController_R28::AskWhoseItIs()
{
    co_await RealSeconds(1.5);
    Multiplayer::GetMapData()->Execute();
}

// ---- Rebuilt

void InvasionMapCityUndercontructController_R28::OnEnabled() { EverySecond(this, &InvasionMapCityUndercontructController_R28::ShowTime); }
void InvasionMapCityUndercontructController_R28::Populate(const Ptr<InvasionElementData_R28>& city)
{
    invasionElementData_R28 = city;
    ShowTime();
}

void InvasionMapCityUndercontructController_R28::ShowTime()
{
    if (!invasionElementData_R28) return;
    const int64_t end = invasionElementData_R28->frozen_expire;
    const bool isAhead = IsAhead(end);
    Write(txt_TimeCountDown, isAhead ? CountDownTo("!!INVASION_CITY_NODE_UNDER_CONSTRUCTION", end) : "");
    if (!isAhead) UpdateDataWhenTimeOut(*std::exchange(invasionElementData_R28, nullptr));
}

// Its neighbours may be attacked from there again. The city itself refreshes on the way, and this countdown goes with it.
void InvasionMapCityUndercontructController_R28::UpdateDataWhenTimeOut(InvasionElementData_R28& expired)
{
    const Ptr<InvasionElementData_R28> city = Self(&expired);
    city->ResetExpiredFrozen();
    PlayerInfoScript::Instance()->invasionMapData_R28->RecalculateAllData();
    ICMultiplayerEvent::onUpdateAllBattleMapData();
    city->UpdateAttackStatusForAllNodes();
    ICMultiplayerEvent::onUpdateSingleBattleMapData(city->ElementID());
}

// ---- Over a node

void InvasionMapTakeOverPopover_r28::OnEnabled() { EverySecond(this, &InvasionMapTakeOverPopover_r28::ShowTime); }
void InvasionMapTakeOverPopover_r28::Populate(const Ptr<InvasionElementData_R28>& city)
{
    mElementData = city;
    if (GetObject().IsActiveItself()) ShowTime();
    else GetObject().SetActive(true);
}
void InvasionMapTakeOverPopover_r28::ShowTime()
{
    if (!mElementData) return;
    const int64_t end = mElementData->ClientTakenTime();
    if (IsAhead(end)) Write(takeOverText, CountDownTo("!!INVASION_CITY_NODE_TAKE_OVER_IN", end));
    else GetObject().SetActive(false);
}
