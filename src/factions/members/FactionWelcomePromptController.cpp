#include "factions/members/FactionWelcomePromptController.h"

#include "app/home/BottomMenuController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/lists/GlideTo.h"
#include "ui/TemplateParts.h"

static constexpr int kPages = 3, kLastPage = kPages - 1;
static constexpr float kMoveSeconds = 0.5f;

DESCRIBE(FactionWelcomePromptController)
{
    TEMPLATE("Prefabs/frontEnd_faction_welcome_prompt");
    FIELDS(scrollView, listDots, letsGoButton, nextButton, enterpriseItem)
    BUTTONS(OnClickClose, OnClickLetsGo, OnClickNext)
}
DESCRIBE(FactionWelcomePromptContentDrag) { FIELDS(factionWelcomePromptController) }

Routine FactionWelcomePromptController::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isLastPageOnly = info && info->TryGet<bool>("openLastPage");
    Switch(scrollView, !isLastPageOnly);
    Switch(enterpriseItem, isLastPageOnly);
    SetHighlightDot(isLastPageOnly ? kLastPage : 0);
    for (const Ref<Image>& dot : listDots) Switch(Ref<SceneObject>(dot->GetObject().GetParent()), !isLastPageOnly);
    scrollView->SetHorizontalPosition(0);
    co_await UIScreen::PushRoutine(info);
}

static Routine GoOnWithout(Ref<UIScreen> prompt)
{
    co_await Until([prompt] { return !prompt; });
    BottomMenuController::Instance()->OnClickAllianceMenu(); // which shows no second prompt
}
void FactionWelcomePromptController::OnClickClose()
{
    if (IsClosing()) return;
    BottomMenuController::Instance()->StartRoutine(GoOnWithout(this));
    CloseScreen();
}

void FactionWelcomePromptController::OnClickNext() { GoToPage(std::min(m_page + 1, kLastPage)); }
void FactionWelcomePromptController::HandleOnEndDragContent() { GoToPage(PageAfterSwipe(*scrollView, m_page, kPages)); }

void FactionWelcomePromptController::GoToPage(int page)
{
    SetHighlightDot(page);
    m_move.Stop();
    m_move = StartRoutine(MoveScroll(scrollView->GetHorizontalPosition(), float(page) / kLastPage, kMoveSeconds));
}

void FactionWelcomePromptController::SetHighlightDot(int page)
{
    m_page = page;
    for (int dot = 0; dot < listDots.Count(); dot++) Switch(listDots[size_t(dot)], dot == page);
    Switch(letsGoButton, page == kLastPage);
    Switch(nextButton, page != kLastPage);
}

Routine FactionWelcomePromptController::MoveScroll(float from, float to, float seconds) { co_await GlideTo(scrollView, from, to, seconds); }
