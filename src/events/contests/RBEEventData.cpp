#include "events/contests/RBEEventData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"

void RBEEventData::LoadRBECurrencyID(const Ref<Image>&) { NOT_BUILT(); }

bool RBEEventData::IsActive() const
{
    NOT_BUILT();
    return false;
}

RBE_STATUS RBEEventData::EventStatus() const
{
    const Ptr<RBEUser> player = RBEManager::HasInstance() ? RBEManager::Instance()->GetRBEUser(ID) : nullptr;
    if (player && player->RBEUserStatus == 1) return RBE_STATUS::RUNING;
    if (player && player->RBEUserStatus == 2) return RBE_STATUS::ENDED;
    const DateTime now = TFUtils::ServerTimeUtc();
    if (now < StartTime) return RBE_STATUS::UPCOMING;
    return now < EndTime ? RBE_STATUS::RUNING : RBE_STATUS::ENDED;
}

List<Ptr<GachaEventStatus>> RBEEventData::GetListLinkedGacha()
{
    NOT_BUILT();
    return {};
}

RBEEventDataManager& RBEEventDataManager::Instance()
{
    static RBEEventDataManager instance;
    static const OnReload reset([] { instance = {}; });
    return instance;
}

std::string RBEEventDataManager::WithoutPlayer(std::string_view id)
{
    const std::string suffix = "_" + PlayerInfoScript::Player().ID;
    return std::string(id.substr(0, suffix.size() > 1 ? id.find(suffix) : id.size()));
}

Ptr<RBEEventData> RBEEventDataManager::GetDataR42(std::string_view id)
{
    const Ptr<RBEEventData> event = m_events.Get(std::string(id));
    return event ? event : m_events.Get(WithoutPlayer(id));
}

void RBEEventDataManager::UpdateDataToDB(const Ptr<RBEEventData>& event)
{
    if (event) m_events.Set(event->ID, event);
}
