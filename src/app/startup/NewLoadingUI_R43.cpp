#include "app/startup/NewLoadingUI_R43.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(NewLoadingUI_R43) {}

Ref<NewLoadingUI_R43> NewLoadingUI_R43::Instance()
{
    NOT_BUILT();
    return nullptr;
}
bool NewLoadingUI_R43::HasInstance() { return bool(Instance()); }
void NewLoadingUI_R43::ShowUI() { NOT_BUILT(); }
void NewLoadingUI_R43::HideUI() { NOT_BUILT(); }
