#include "events/hubs/RBEEventItem.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/ui/Image.h"
#include "events/contests/RBEEventData.h"

DESCRIBE(RBEEventItem) { FIELDS(icon) }

void RBEEventItem::SetUp(const Ptr<RBEEventData>& data)
{
    Data = data;
    if (!data->EventSidebarIcon.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(data->EventSidebarIcon, icon);
}
