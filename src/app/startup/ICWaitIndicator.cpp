#include "app/startup/ICWaitIndicator.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(ICWaitIndicator) {}

Ref<ICWaitIndicator> ICWaitIndicator::Instance()
{
    NOT_BUILT();
    return nullptr;
}
bool ICWaitIndicator::HasInstance() { return bool(Instance()); }
void ICWaitIndicator::Show() { NOT_BUILT(); }
void ICWaitIndicator::ShowInstant(bool) { NOT_BUILT(); }
void ICWaitIndicator::ShowWithoutInputlock() { NOT_BUILT(); }
void ICWaitIndicator::Hide(bool) { NOT_BUILT(); }
void ICWaitIndicator::HideWithoutInputlock() { NOT_BUILT(); }
