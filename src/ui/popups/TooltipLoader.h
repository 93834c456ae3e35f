#pragma once
#include "ui/stack/UILoader.h"

class UIToolTipController;

// Makes the tooltip when it is first needed.
class TooltipLoader : public UILoader<TooltipLoader> {
    COMPONENT(TooltipLoader, Singleton<TooltipLoader>)
public:
    TooltipLoader() : UILoader("Prefabs/UI_FrontEnd_Tooltip") {}
    Ref<UIToolTipController> ToolTipController();
    const Ref<UIToolTipController>& Made() const { return _toolTipController; } // none before the first tooltip

private:
    Ref<UIToolTipController> _toolTipController;
};
