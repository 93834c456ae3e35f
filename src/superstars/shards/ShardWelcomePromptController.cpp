#include "superstars/shards/ShardWelcomePromptController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/lists/GlideTo.h"
#include "ui/lists/R29ScrollRect.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(ShardWelcomePromptController)
{
    FIELDS(scrollView, ListPanel, listDots, title, nextButton, doneButton)
    BUTTONS(OnClickNext, OnClickClose)
}

void ShardWelcomePromptController::Setup()
{
    SetupConstant();
    LoadContentText();
    LoadBackgroundImage();
    SetHighlightDot(0);
    panelCount = ListPanel.Count();
    if (!scrollView) return;
    scrollView->onEndDrag += Bind(this, &ShardWelcomePromptController::OnEndDrag);
    scrollView->onBeginDrag += Bind(this, &ShardWelcomePromptController::OnBeginDrag);
}
Routine ShardWelcomePromptController::PushRoutine(Ptr<ScreenInfo> info) { return UIScreen::PushRoutine(info); }

void ShardWelcomePromptController::SetHighlightDot(int index)
{
    const int last = listDots.Count() - 1;
    for (const Ref<Image>& dot : listDots) Switch(dot, false);
    if (index < 0 || index > last) return;
    // The row that holds the dots goes with the last page, where the button stands.
    if (const Ref<SceneObject> row = listDots[index]->GetObject().GetParent(); row && row->GetParent())
        row->GetParent()->SetActive(index < last);
    Switch(listDots[index], true);
    Switch(nextButton, index < last);
    Switch(doneButton, index == last);
    SetTitle(index);
}
void ShardWelcomePromptController::SetTitle(int index)
{
    Write(title, ZQXLocalization::Get("!!R29_SHARD_PROMPT_TITLE_" + std::to_string(index + 1)));
}

void ShardWelcomePromptController::OnBeginDrag(PointerEvent&) { m_moving.Stop(); }
void ShardWelcomePromptController::OnEndDrag(PointerEvent&) { HandleOnEndDragContent(); }
void ShardWelcomePromptController::HandleOnEndDragContent()
{
    const float position = scrollView->GetNormalizedPosition().x;
    if (panelCount < 2 || std::abs(position - _cachedScrollPosition) < 0.001f) return;
    GoToPage(PageAfterSwipe(*scrollView, dotIndex, panelCount));
}

void ShardWelcomePromptController::GoToPage(int index)
{
    dotIndex = index;
    SetHighlightDot(index);
    m_moving.Stop();
    m_moving = StartRoutine(MoveScroll(scrollView->GetNormalizedPosition().x, float(index) / float(panelCount - 1), 0.5f));
}

Routine ShardWelcomePromptController::MoveScroll(float start, float end, float duration)
{
    co_await GlideTo(scrollView, start, end, duration);
    _cachedScrollPosition = end;
}

void ShardWelcomePromptController::OnClickNext()
{
    ReadingPause::Begin(); // two quick taps turn one page
    if (dotIndex + 1 < panelCount) GoToPage(dotIndex + 1);
}
// The one about shards stands before the roster. Whoever puts it away with the key wants to go on there, too, and would else meet it at
// each try.
void ShardWelcomePromptController::Back()
{
    if (m_PrefabShortName == "frontEnd_shard_welcome_prompt") OnClickClose();
    else UIScreen::Back();
}
void ShardWelcomePromptController::OnClickClose() { BottomMenuController::Instance()->OnClickButton(MenuType::Roster); }
