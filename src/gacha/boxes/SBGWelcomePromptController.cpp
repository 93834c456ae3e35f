#include "gacha/boxes/SBGWelcomePromptController.h"

#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(SBGWelcomePromptController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_onboarding");
    FIELDS(firstPageIcon, firstPageTitle, firstPageDescription, sbgEventIconSprites)
}
DESCRIBE(SBGWelcomePromptContentDrag) { FIELDS(sbgWelcomePromptController) }

static bool IsInBox() { return bool(UIManager::Instance()->GetScreen<SBGMainController>()); }

Routine SBGWelcomePromptController::PushRoutine(Ptr<ScreenInfo> info)
{
    _selectedEventResponse = !IsInBox() && info ? info->TryGet<Value>(SELECTED_EVENT_SCREEN_INFO_KEY) : ValueMap();
    if (const Ptr<SBGEventData> event = SBGManager::Instance()->GetSelectedEventData()) {
        constexpr size_t kPicture[] = {2, 1, 3, 3}; // by the type of the box
        const size_t type = size_t(event->SBGType);
        if (type < std::size(kPicture) && kPicture[type] < sbgEventIconSprites.size())
            firstPageIcon->SetSprite(sbgEventIconSprites[kPicture[type]]);
        Write(firstPageTitle, ZQXLocalization::Get(Format(PAGE_1_TITLE_KEY_FORMAT, int(type))));
        Write(firstPageDescription, ZQXLocalization::Get(Format(PAGE_1_CONTENT_KEY_FORMAT, int(type))));
    }
    Switch(scrollView, true);
    co_await UIScreen::PushRoutine(info);
}

void SBGWelcomePromptController::OnClickClose()
{
    CloseScreen();
    if (!IsInBox() && _selectedEventResponse.IsMap() && _selectedEventResponse.size() > 0)
        SBGManager::Instance()->HandleOnSBGGetBoxDetailsSuccess(std::exchange(_selectedEventResponse, ValueMap()));
}
