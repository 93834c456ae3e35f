#include "events/hubs/RBEEventItem.h"

#include "engine/ui/Image.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/RBEEventData.h"

DESCRIBE(RBEEventItem) { FIELDS(icon) }

void RBEEventItem::SetUp(const Ptr<RBEEventData>& data)
{
    Data = data;
    ContestPictures::Load(data->EventIcon, icon);
}
