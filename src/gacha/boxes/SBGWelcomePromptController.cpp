#include "gacha/boxes/SBGWelcomePromptController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "ui/lists/GlideTo.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

static constexpr int kPages = 3, kLastPage = kPages - 1;
static constexpr float kMoveSeconds = 0.5f;

DESCRIBE(SBGWelcomePromptController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_onboarding");
    FIELDS(scrollView, listDots, letsGoButton, firstPageIcon, firstPageTitle, firstPageDescription, sbgEventIconSprites)
    OPTIONAL_FIELDS(nextButton)
    BUTTONS(OnClickClose, OnClickLetsGo, OnClickNext)
}
DESCRIBE(SBGWelcomePromptContentDrag) { FIELDS(sbgWelcomePromptController) }

static bool IsInBox() { return bool(UIManager::Instance()->GetScreen<SBGMainController>()); }

void SBGWelcomePromptController::Setup() { SetHighlightDot(0); }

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

// ---- Pages

void SBGWelcomePromptController::SetHighlightDot(int page)
{
    m_page = page;
    for (int dot = 0; dot < listDots.Count(); dot++) Switch(listDots[size_t(dot)], dot == page);
    Switch(letsGoButton, page == kLastPage);
    Switch(nextButton, page != kLastPage);
}

void SBGWelcomePromptController::GoToPage(int page)
{
    SetHighlightDot(page);
    m_move.Stop();
    m_move = StartRoutine(MoveScroll(scrollView->GetHorizontalPosition(), float(page) / kLastPage, kMoveSeconds));
}

void SBGWelcomePromptController::OnClickNext() { GoToPage(std::min(m_page + 1, kLastPage)); }
void SBGWelcomePromptController::HandleOnEndDragContent() { GoToPage(PageAfterSwipe(*scrollView, m_page, kPages)); }

Routine SBGWelcomePromptController::MoveScroll(float from, float to, float seconds) { co_await GlideTo(scrollView, from, to, seconds); }
