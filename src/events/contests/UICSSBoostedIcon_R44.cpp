#include "events/contests/UICSSBoostedIcon_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UICSSBoostedIcon_R44) {}

Ref<UICSSBoostedIcon_R44> UICSSBoostedIcon_R44::CreateInstance(const Ref<SceneObject>&)
{
    NOT_BUILT();
    return nullptr;
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetData(const Ptr<RBEEventData>&)
{
    NOT_BUILT();
    return *this;
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetFlagShowIconC(bool)
{
    NOT_BUILT();
    return *this;
}
void UICSSBoostedIcon_R44::Build(Location, float) { NOT_BUILT(); }
