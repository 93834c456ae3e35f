#include "ui/ClearUIForIphoneX.h"

DESCRIBE(ClearUIForIphoneX) { FIELDS(UI_Clear, UI_Camera) }

Ref<ClearUIForIphoneX> ClearUIForIphoneX::Instance() { return FindFirst<ClearUIForIphoneX>(Inactive::Include); }

void ClearUIForIphoneX::Activate()
{
    if (UI_Clear) UI_Clear->SetActive(true);
    if (UI_Camera) UI_Camera->SetActive(true);
}
