#include "superstars/skins/SkinsGroupManager_R41.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

static constexpr int kAboveTheScreen = 202;

DESCRIBE(SkinsGroupManager_R41)
{
    FIELDS(BoostBlockGroup, SkinBlockGroup, BtnToolTip, TxtStatus)
    OPTIONAL_FIELDS(clickSound)
    BUTTONS(OnclickToolTip)
}

void SkinsGroupManager_R41::Popuplate(const std::string& Status, const std::string& ToolTip)
{
    Write(TxtStatus, ZQXLocalization::Get(Status));
    TxtToolTip = ToolTip;
}

void SkinsGroupManager_R41::OnclickToolTip()
{
    UIToolTipController::Instance()->Show(BtnToolTip, ToolTipConfig, ZQXLocalization::Get(TxtToolTip), kAboveTheScreen);
    PlaySound(clickSound);
}
