#include "factions/members/FactionWelcomePromptController.h"

#include "app/home/BottomMenuController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionWelcomePromptController)
{
    TEMPLATE("Prefabs/frontEnd_faction_welcome_prompt");
    FIELDS(enterpriseItem)
}
DESCRIBE(FactionWelcomePromptContentDrag) { FIELDS(factionWelcomePromptController) }

Routine FactionWelcomePromptController::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isLastPageOnly = info && info->TryGet<bool>("openLastPage");
    Switch(scrollView, !isLastPageOnly);
    Switch(enterpriseItem, isLastPageOnly);
    SetHighlightDot(isLastPageOnly ? LastPage() : 0);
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
