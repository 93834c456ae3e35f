#include "factions/invasion/shared/InvasionRulePopupController_R28.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/InvasionRewardData.h"
#include "ui/lists/GlideTo.h"
#include "ui/lists/InvasionRulePageItemController_R28.h"
#include "ui/lists/R29ScrollRect.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionRuleItemController_R28)
{
    TEMPLATE("Prefabs/Invasion/RulePage");
    FIELDS(picture, title, content)
}
DESCRIBE(InvasionRulePopupController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_rule_popup_r28");
    FIELDS(pageTemplate, pageParent, dotTemplate, dotParent, continueButton, scrollView)
}

void InvasionRuleItemController_R28::Populate(InvasionRule rule)
{
    const Ptr<InvasionRuleData> row = InvasionRuleDataManager_R28::Instance().GetInvasionRuleData(rule);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/R28/" + row->ImagePath, picture);
    Write(title, ZQXLocalization::Get(row->Title));
    Write(content, ZQXLocalization::Get(row->Content));
}

void InvasionRulePopupController_R28::Show(InvasionRuleCategory category, int firstPage)
{
    UIManager::Instance()->QueuePush(PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{"ruleCategory", category}, {"ruleIndex", firstPage}}));
}

void InvasionRulePopupController_R28::TeachIfDue(InvasionRuleCategory lesson)
{
    List<bool>& learnt = PlayerInfoScript::Player().InvasionTutorialState;
    if (learnt.Count() != int(lesson) - 1) return;
    Show(lesson);
    learnt.Add(true);
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- Pages

void InvasionRulePopupController_R28::Setup()
{
    scrollView->onEndDrag += Bind(this, [](InvasionRulePopupController_R28& self, PointerEvent&) { self.HandleOnEndDragContent(); });
}

Routine InvasionRulePopupController_R28::PushRoutine(Ptr<ScreenInfo> info)
{
    const InvasionRuleCategory category = info ? info->TryGet<InvasionRuleCategory>("ruleCategory") : InvasionRuleCategory::Full;
    List<InvasionRule> rules;
    if (category == InvasionRuleCategory::Full)
        for (int i = 0; i < int(InvasionRule::Count); ++i) rules.Add(InvasionRule(i));
    else rules.Add(InvasionRule(int(category) - 1));
    ShowPages(rules, info ? std::clamp(info->TryGet<int>("ruleIndex"), 0, rules.Count() - 1) : 0);
    co_await UIScreen::PushRoutine(info);
}

void InvasionRulePopupController_R28::ShowPages(const List<InvasionRule>& rules, int first)
{
    Empty(pageParent);
    Empty(dotParent);
    m_pages = {};
    m_dots = {};
    for (const InvasionRule rule : rules) {
        m_pages.Add(Instantiate(pageTemplate, pageParent));
        m_pages.back()->GetComponent<InvasionRuleItemController_R28>()->Populate(rule);
        m_dots.Add(Instantiate(dotTemplate, dotParent)->GetComponent<InvasionRulePageItemController_R28>());
    }
    m_settled = 0; // also for a later page: the first short swipe back only returns to it
    SetHighlight(first);
    DisplayButton(first == rules.Count() - 1);
    scrollView->SetComponentEnabled(rules.Count() > 1); // a single page can't be swiped
    scrollView->SetNormalizedPosition({rules.Count() > 1 ? float(first) / float(rules.Count() - 1) : 0, 0});
}

// Only the page and those beside it can come into view.
void InvasionRulePopupController_R28::SetHighlight(int page)
{
    for (int i = 0; i < m_dots.Count(); ++i) {
        m_dots[size_t(i)]->SetPageItemState(i == page);
        m_pages[size_t(i)]->GetComponent<CanvasGroup>()->SetAlpha(std::abs(i - page) <= 1 ? 1.0f : 0.0f);
    }
}
void InvasionRulePopupController_R28::DisplayButton(bool show)
{
    dotParent->GetComponent<CanvasGroup>()->SetAlpha(show ? 0.0f : 1.0f);
    Switch(continueButton, show);
}

void InvasionRulePopupController_R28::HandleOnEndDragContent()
{
    const int page = PageAfterSwipe(*scrollView, m_settled, m_dots.Count());
    m_settled = page;
    SetHighlight(page);
    DisplayButton(page == m_dots.Count() - 1);
    m_move.Stop();
    m_move = StartRoutine(GlideTo(scrollView, scrollView->GetHorizontalPosition(), float(page) / float(m_dots.Count() - 1), 0.5f));
}
