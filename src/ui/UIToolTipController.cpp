#include "ui/UIToolTipController.h"

#include "engine/core/NotBuilt.h"
#include "ui/UILoaders.h"

DESCRIBE(UIToolTipController) {}

Ref<UIToolTipController> UIToolTipController::Instance() { return TooltipLoader::Instance() ? TooltipLoader::Instance()->ToolTipController() : nullptr; }
bool UIToolTipController::HasInstance() { return bool(Instance()); }
void UIToolTipController::ForceStart() { NOT_BUILT(); }
