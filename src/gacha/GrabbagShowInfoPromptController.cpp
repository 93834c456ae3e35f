#include "gacha/GrabbagShowInfoPromptController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/lists/GlideTo.h"
#include "ui/TemplateParts.h"

static constexpr int kPages = 4, kLastPage = kPages - 1;
static constexpr float kMoveSeconds = 0.5f;

DESCRIBE(GrabbagShowInfoPromptController)
{
    TEMPLATE("Prefabs/frontEnd_grabbag_showinfo");
    FIELDS(scrollView, listDots, letsGoButton, nextButton)
    BUTTONS(OnClickClose, OnClickLetsGo, OnClickNext)
}
DESCRIBE(GrabbagShowInfoPromptContentDrag) { FIELDS(grabbagShowInfoPromptController) }

void GrabbagShowInfoPromptController::Setup() { SetHighlightDot(0); }

Routine GrabbagShowInfoPromptController::PushRoutine(Ptr<ScreenInfo> info)
{
    CallbackAfterClose = info ? info->TryGet<Callback<>>("callback") : nullptr;
    if (!PlayerInfoScript::Player().didShowInfo) {
        PlayerInfoScript::Player().TriggerShowInfo();
        PlayerInfoScript::Instance()->SaveLK();
    }
    co_await UIScreen::PushRoutine(info);
}

void GrabbagShowInfoPromptController::OnClickClose()
{
    Back();
    std::exchange(CallbackAfterClose, nullptr)();
}

void GrabbagShowInfoPromptController::OnClickNext() { GoToPage(std::min(m_page + 1, kLastPage)); }

void GrabbagShowInfoPromptController::HandleOnEndDragContent() { GoToPage(PageAfterSwipe(*scrollView, m_page, kPages)); }

void GrabbagShowInfoPromptController::GoToPage(int page)
{
    SetHighlightDot(page);
    m_move.Stop();
    m_move = StartRoutine(MoveScroll(scrollView->GetHorizontalPosition(), float(page) / kLastPage, kMoveSeconds));
}

void GrabbagShowInfoPromptController::SetHighlightDot(int page)
{
    m_page = page;
    for (int dot = 0; dot < listDots.Count(); dot++) Switch(listDots[size_t(dot)], dot == page);
    Switch(letsGoButton, page == kLastPage);
    Switch(nextButton, page != kLastPage);
}

Routine GrabbagShowInfoPromptController::MoveScroll(float from, float to, float seconds)
{
    co_await GlideTo(scrollView, from, to, seconds);
}
