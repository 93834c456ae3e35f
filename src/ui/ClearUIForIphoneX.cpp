#include "ui/ClearUIForIphoneX.h"

#include "core/OptionalFields.h"
#include "ui/TemplateParts.h"

DESCRIBE(ClearUIForIphoneX)
{
    FIELDS(UI_Clear)
    OPTIONAL_FIELDS(UI_Camera)
}

Ref<ClearUIForIphoneX> ClearUIForIphoneX::Instance() { return FindFirst<ClearUIForIphoneX>(Inactive::Include); }

void ClearUIForIphoneX::Activate()
{
    Switch(UI_Clear, true);
    Switch(UI_Camera, true);
}
