#include "items/belts/BeltRuneWelcomePopupController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "ui/lists/GlideTo.h"
#include "ui/lists/InvasionRulePageItemController_R28.h"
#include "ui/lists/R29ScrollRect.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltRuneTutorialTileScript)
{
    TEMPLATE("Prefabs/Belts/TutorialPage");
    FIELDS(screen, desc)
}
DESCRIBE(BeltRuneWelcomePopupController_R39)
{
    TEMPLATE("Prefabs/frontEnd_beltrune_welcome_popup");
    FIELDS(scrollView, tutTile, tutTileRoot, pageTile, pageTileRoot, letsGoButton, titleScreen)
    OPTIONAL_FIELDS(nextButton)
    BUTTONS(OnClickNext)
}
DESCRIBE(BeltRuneWelcomePopupController_R48)
{
    TEMPLATE("Prefabs/fe_new_beltrune_welcome_popup_r48");
    FIELDS(m_DescriptionImg)
}
// It tells of the page below, whose title stays.
static const ScreenFacts s_facts(
    "frontEnd_beltrune_welcome_popup", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

using Popup = BeltRuneWelcomePopupController_R39;
using Pages = List<Popup::TutorialDatascript>;

void BeltRuneTutorialTileScript::Populate(const std::string& text, const std::string& picture)
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, screen);
    Write(desc, ZQXLocalization::Get(text));
}

// ---- The pages

void BeltRuneWelcomePopupController_R39::Show(BeltTutorial tutorial)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_beltrune_welcome_popup", New<ScreenInfo>(ScreenInfo{{"TutorialTypeR39", tutorial}}), /*showOnTop=*/true);
}

Pages BeltRuneWelcomePopupController_R39::GetTutorialData_R48(BeltTutorial tutorial)
{
    static constexpr struct {
        BeltTutorial type;
        const char *picture, *title, *text;
    } kPages[] = {
        {BeltTutorial::Intro, "FTUE_BG_Title", "!!R39_INTRO_TUT_TITLE_PAGE_1", "!!R39_INTRO_TUT_PAGE_1"},
        {BeltTutorial::Intro, "FTUE_BG_Strap", "!!R39_INTRO_TUT_TITLE_PAGE_2", "!!R39_INTRO_TUT_PAGE_2"},
        {BeltTutorial::Intro, "FTUE_BG_Plate", "!!R39_INTRO_TUT_TITLE_PAGE_3", "!!R39_INTRO_TUT_PAGE_3"},
        {BeltTutorial::Intro, "FTUE_BG_Loot", "!!R39_INTRO_TUT_TITLE_PAGE_4", "!!R39_INTRO_TUT_PAGE_4"},
        {BeltTutorial::IntroInNewBeltRuneTab, "FTUE_BG_STRAP_NEW_TAB", "!!R48_TITLEONBOARDING_RETURN_TITLE",
            "!!R48_TITLEONBOARDING_RETURN_DESC"},
        {BeltTutorial::Belt, "FTUE_BG_Strap", "!!R39_BELT_TUT_TITLE_PAGE_1", "!!R39_BELT_TUT_PAGE_1"},
        {BeltTutorial::Belt, "FTUE_BG_Belt_Equip", "!!R39_BELT_TUT_TITLE_PAGE_2", "!!R39_BELT_TUT_PAGE_2"},
        {BeltTutorial::Belt, "FTUE_BG_Belt_Dust", "!!R39_BELT_TUT_TITLE_PAGE_3", "!!R39_BELT_TUT_PAGE_3"},
        {BeltTutorial::Buff_Rune, "FTUE_BG_Plate", "!!R39_BUFF_RUNE_TUT_TITLE_PAGE_1", "!!R39_BUFF_RUNE_TUT_PAGE_1"},
        {BeltTutorial::Buff_Rune, "FTUE_BG_Equip_rune", "!!R39_BUFF_RUNE_TUT_TITLE_PAGE_2", "!!R39_BUFF_RUNE_TUT_PAGE_2"},
        {BeltTutorial::Buff_Rune, "FTUE_BG_Dust_rune", "!!R39_BUFF_RUNE_TUT_TITLE_PAGE_3", "!!R39_BUFF_RUNE_TUT_PAGE_3"},
        {BeltTutorial::Buff_Rune, "FTUE_BG_Rune_Set", "!!R39_BUFF_RUNE_TUT_TITLE_PAGE_4", "!!R39_BUFF_RUNE_TUT_PAGE_4"},
        {BeltTutorial::Skill_Rune, "FTUE_BG_Skill_Rune_Page1", "!!R41_SKILL_RUNE_TUT_TITLE_PAGE_1", "!!R41_SKILL_RUNE_TUT_PAGE_1"},
        {BeltTutorial::Skill_Rune, "FTUE_BG_Skill_Rune_Page2", "!!R41_SKILL_RUNE_TUT_TITLE_PAGE_2", "!!R41_SKILL_RUNE_TUT_PAGE_2"},
    };
    if (tutorial == BeltTutorial::Overview) { // what was told first
        for (const BeltTutorial told : {BeltTutorial::Intro, BeltTutorial::Belt, BeltTutorial::Buff_Rune, BeltTutorial::Skill_Rune})
            if (!BeltRuneManager_R39::ShouldShowTutorial(told)) return GetTutorialData_R48(told);
        tutorial = BeltTutorial::Intro; // nothing yet: help is never empty
    }
    Pages pages;
    for (const auto& page : kPages)
        if (page.type == tutorial) pages.Add({page.title, page.text, std::string(FTUE_BASE_URL) + page.picture});
    return pages;
}

// ---- The popup

void BeltRuneWelcomePopupController_R39::Setup()
{
    const Ref<Canvas> popupCanvas = GetComponent<Canvas>();
    popupCanvas->SetSortingLayer("UI");
    popupCanvas->SetSortingOrder(100);
    scrollView->onBeginDrag += Bind(this, [](Popup& self, PointerEvent&) { self.m_move.Stop(); });
    scrollView->onEndDrag += Bind(this, [](Popup& self, PointerEvent&) { self.HandleOnEndDragContent(); });
}

Routine BeltRuneWelcomePopupController_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    const BeltTutorial tutorial =
        info && info->KeyExists("TutorialTypeR39") ? info->Get<BeltTutorial>("TutorialTypeR39") : BeltTutorial::Overview;
    currentData = GetTutorialData_R48(tutorial);
    BeltRuneManager_R39::SetTutorialActived(tutorial);
    SetupScreen();
    SetHighlightDot(0);
    PlayerInfoScript::Instance()->SaveLK();
    co_await UIScreen::PushRoutine(info);
}

void BeltRuneWelcomePopupController_R39::SetupScreen()
{
    Empty(tutTileRoot);
    Empty(pageTileRoot);
    listPageItems = {};
    for (const TutorialDatascript& page : currentData) {
        Instantiate(tutTile, tutTileRoot)->GetComponent<BeltRuneTutorialTileScript>()->Populate(page.desc, page.odl);
        listPageItems.Add(Instantiate(pageTile, pageTileRoot)->GetComponent<InvasionRulePageItemController_R28>());
    }
    m_move.Stop();
    mCurrentIndex = 0;
    scrollView->SetComponentEnabled(true);
    scrollView->SetNormalizedPosition({0, 0});
    DisplayButton(currentData.size() < 2);
}

void BeltRuneWelcomePopupController_R39::SetHighlightDot(int index)
{
    for (int i = 0; i < listPageItems.Count(); ++i) listPageItems[size_t(i)]->SetPageItemState(i == index);
    if (index < currentData.Count()) Write(titleScreen, ZQXLocalization::Get(currentData[size_t(index)].title));
}

void BeltRuneWelcomePopupController_R39::DisplayButton(bool isLast)
{
    Switch(letsGoButton, isLast);
    Switch(nextButton, !isLast);
    Switch(pageTileRoot, !isLast);
}

void BeltRuneWelcomePopupController_R39::HandleOnEndDragContent()
{
    if (currentData.size() > 1) GoToPage(PageAfterSwipe(*scrollView, mCurrentIndex, currentData.Count()));
}

void BeltRuneWelcomePopupController_R39::GoToPage(int index)
{
    SetHighlightDot(index);
    mCurrentIndex = index;
    DisplayButton(index == currentData.Count() - 1);
    m_move.Stop();
    const float destination = float(index) / float(currentData.Count() - 1);
    m_move = StartRoutine(MoveScroll(scrollView->GetHorizontalPosition(), destination, SCROLLING_DURATION));
}

Routine BeltRuneWelcomePopupController_R39::MoveScroll(float start, float end, float duration)
{
    co_await GlideTo(scrollView, start, end, duration);
}

void BeltRuneWelcomePopupController_R39::OnClickNext()
{
    ReadingPause::Begin(); // two quick taps turn one page
    if (mCurrentIndex + 1 < currentData.Count()) GoToPage(mCurrentIndex + 1);
    else Back();
}

// ---- The news of the page of titles

Routine BeltRuneWelcomePopupController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(std::string(Popup::FTUE_BASE_URL) + "FTUE_BG_STRAP_NEW_TAB", m_DescriptionImg);
    BeltRuneManager_R39::SetTutorialActived(BeltTutorial::IntroInNewBeltRuneTab);
    PlayerInfoScript::Instance()->SaveLK();
    co_await UIScreen::PushRoutine(info);
}
