#include "campaign/RulesPopupController_R46.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/StipulationRuleUIPopupController.h"
#include "battle/rules/panels/BattleScoringRuleTabController.h"
#include "battle/rules/panels/BossAttributeTapController_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/Quest_R46.h"
#include "campaign/QuestData.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RulesPopupController_R46)
{
    TEMPLATE("Prefabs/frontEnd_rules_popup_r46", "Prefabs/frontEnd_popup_stipulation_rules");
    FIELDS(stipulationRuleUIPopupController, scoringRuleTabController, bossAttributeTabController, scoringGO, attributeGO, specialMatchGO)
    FIELDS(tabManager)
    OPERATIONS(OnClickSpecialTab, OnClickScoreTab, OnClickAttributeTab)
}

static const ScreenFacts::Facts kFacts = {
    .barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always, .keepsGemInfo = true};
static const ScreenFacts s_facts("frontEnd_rules_popup_r46", kFacts), s_factsFromTitleBar("frontEnd_popup_stipulation_rules", kFacts);

Routine RulesPopupController_R46::PushRoutine(Ptr<ScreenInfo> info)
{
    simpleRulePopup = info && info->TryGet<bool>("simpleRulePopup");
    chapterInfo = info ? info->TryGet<Ptr<Chapter_R46>>("chapterR46") : nullptr;
    SwitchRuleTap("");
    StartRoutine(Populate());
    return UIScreen::PushRoutine(std::move(info));
}

Routine RulesPopupController_R46::Populate()
{
    co_await NextFrame(); // the tabs get their buttons
    if (simpleRulePopup) {
        Switch(tabManager, false);
        OnClickScoreTab();
        co_return;
    }
    quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    wrestlers = quest && chapter && !chapter->IsFightCard() ? PVEUtils_R46::FoesWithBuffs(*quest) : List<Ptr<WrestlerItem>>();

    PVEManager_R46& books = PlayerInfoScript::Books();
    books.currentQuest = PVEUtils_R46::GetQuest(); // not the one that another page has shown last
    const bool applies[] = {PVEUtils_R46::IsActiveSpecialRule(quest, books.currentQuest),
        chapter && chapter->IsTicketedEventR46() && books.currentChapter && books.currentChapter->ActiveScoring,
        IsActiveAttributeScaling() || IsActivePerk()};
    const auto& [isSpecial, isScored, hasAttributes] = applies;
    const int first = isScored ? 1 : isSpecial ? 0 : 2;
    if (tabManager) {
        tabManager->SetDefaultOnTab(first);
        Switch(tabManager, isSpecial + isScored + hasAttributes > 1);
        for (int tab = 0; tab < 3; ++tab) tabManager->SetActiveTabR49(tab, applies[tab]);
    }
    if (!isSpecial && !isScored && !hasAttributes) co_return;
    isScored ? OnClickScoreTab() : isSpecial ? OnClickSpecialTab() : OnClickAttributeTab();
}

static bool HasAny(const List<Ptr<WrestlerItem>>& foes, bool (WrestlerItem::*has)() const)
{
    return foes.Any([has](const Ptr<WrestlerItem>& foe) { return (*foe.*has)(); });
}
bool RulesPopupController_R46::IsActiveAttributeScaling() const { return HasAny(wrestlers, &WrestlerItem::isStatScaling); }
bool RulesPopupController_R46::IsActivePerk() const { return HasAny(wrestlers, &WrestlerItem::isPerk); }

void RulesPopupController_R46::SwitchRuleTap(std::string_view page)
{
    Switch(specialMatchGO, page == "special");
    Switch(scoringGO, page == "scoring");
    Switch(attributeGO, page == "attribute");
}

void RulesPopupController_R46::OnClickScoreTab()
{
    SwitchRuleTap("scoring");
    const Ptr<ChapterData> active = PlayerInfoScript::State().CurrentActiveQuestChapter;
    Ptr<Chapter_R46> chapter;
    std::string questId; // none: the active quest
    if (!simpleRulePopup && active) chapter = PVEUtils_R46::GetChapterById(active->ID, PlayerInfoScript::Player().GameDifficulty);
    if (simpleRulePopup && chapterInfo && !chapterInfo->Quests.empty()) {
        chapter = PVEUtils_R46::GetChapterById(chapterInfo->ChapterID, chapterInfo->diff);
        questId = chapterInfo->Quests.front()->QuestID;
    }
    if (chapter && scoringRuleTabController) scoringRuleTabController->Populate(*chapter, questId);
}

void RulesPopupController_R46::OnClickAttributeTab()
{
    SwitchRuleTap("attribute");
    if (bossAttributeTabController) bossAttributeTabController->Populate(wrestlers, quest);
}

void RulesPopupController_R46::OnClickSpecialTab()
{
    SwitchRuleTap("special");
    if (stipulationRuleUIPopupController) stipulationRuleUIPopupController->Populate();
}
