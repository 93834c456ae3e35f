#include "events/contests/RBEEventData.h"

#include "engine/core/NotBuilt.h"

void RBEEventData::LoadRBECurrencyID(const Ref<Image>&) { NOT_BUILT(); }

bool RBEEventData::IsActive() const
{
    NOT_BUILT();
    return false;
}

RBE_STATUS RBEEventData::EventStatus() const
{
    NOT_BUILT();
    return RBE_STATUS::NONE;
}

List<Ptr<GachaEventStatus>> RBEEventData::GetListLinkedGacha()
{
    NOT_BUILT();
    return {};
}

RBEEventDataManager& RBEEventDataManager::Instance()
{
    static RBEEventDataManager instance;
    return instance;
}
Ptr<RBEEventData> RBEEventDataManager::GetDataR42(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}
