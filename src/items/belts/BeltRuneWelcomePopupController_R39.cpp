#include "items/belts/BeltRuneWelcomePopupController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltRuneWelcomePopupController_R39)
{
    TEMPLATE("Prefabs/frontEnd_beltrune_welcome_popup");
    FIELDS(titleScreen, desc, pageNumber, nextLabel, screen)
    BUTTONS(OnClickNext)
}

using Page = BeltRuneWelcomePopupController_R39::TutorialDatascript;

void BeltRuneWelcomePopupController_R39::Show(BeltTutorial tutorial)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_beltrune_welcome_popup", New<ScreenInfo>(ScreenInfo{{"TutorialTypeR39", tutorial}}), /*showOnTop=*/true);
}

List<Page> BeltRuneWelcomePopupController_R39::GetTutorialData_R48(BeltTutorial tutorial)
{
    static constexpr const char *kBelt = "UI/Belts/Epic", *kOldBelt = "UI/Belts/Common", *kNewBelt = "UI/Belts/Rare",
                                *kPlate = "UI/Belts/Plate";
    switch (tutorial) {
    case BeltTutorial::Intro:
        return {{"!!R39_INTRO_TUT_TITLE_PAGE_1", "!!R39_INTRO_TUT_PAGE_1", kBelt},
            {"!!R39_INTRO_TUT_TITLE_PAGE_2", "!!R39_INTRO_TUT_PAGE_2", kPlate},
            {"!!R39_INTRO_TUT_TITLE_PAGE_3", "!!R39_INTRO_TUT_PAGE_3", kPlate},
            {"!!R39_INTRO_TUT_TITLE_PAGE_4", "!!R39_INTRO_TUT_PAGE_4", kOldBelt}};
    case BeltTutorial::IntroInNewBeltRuneTab:
        return {{"!!R48_TITLEONBOARDING_RETURN_TITLE", "!!R48_TITLEONBOARDING_RETURN_DESC", kNewBelt}};
    case BeltTutorial::Belt:
        return {{"!!R39_BELT_TUT_TITLE_PAGE_1", "!!R39_BELT_TUT_PAGE_1", kNewBelt},
            {"!!R39_BELT_TUT_TITLE_PAGE_2", "!!R39_BELT_TUT_PAGE_2", kBelt},
            {"!!R39_BELT_TUT_TITLE_PAGE_3", "!!R39_BELT_TUT_PAGE_3", kOldBelt}};
    case BeltTutorial::Buff_Rune:
        return {{"!!R39_BUFF_RUNE_TUT_TITLE_PAGE_1", "!!R39_BUFF_RUNE_TUT_PAGE_1", kPlate},
            {"!!R39_BUFF_RUNE_TUT_TITLE_PAGE_2", "!!R39_BUFF_RUNE_TUT_PAGE_2", kBelt},
            {"!!R39_BUFF_RUNE_TUT_TITLE_PAGE_3", "!!R39_BUFF_RUNE_TUT_PAGE_3", kPlate},
            {"!!R39_BUFF_RUNE_TUT_TITLE_PAGE_4", "!!R39_BUFF_RUNE_TUT_PAGE_4", kPlate}};
    case BeltTutorial::Skill_Rune:
        return {{"!!R41_SKILL_RUNE_TUT_TITLE_PAGE_1", "!!R41_SKILL_RUNE_TUT_PAGE_1", kPlate},
            {"!!R41_SKILL_RUNE_TUT_TITLE_PAGE_2", "!!R41_SKILL_RUNE_TUT_PAGE_2", kBelt}};
    case BeltTutorial::Overview:
        for (const BeltTutorial told : {BeltTutorial::Intro, BeltTutorial::Belt, BeltTutorial::Buff_Rune, BeltTutorial::Skill_Rune})
            if (BeltRuneManager_R39::IsFinishTutorial(told)) return GetTutorialData_R48(told);
        return GetTutorialData_R48(BeltTutorial::Intro);
    case BeltTutorial::Intro_Light: break;
    }
    return {};
}

Routine BeltRuneWelcomePopupController_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    const BeltTutorial tutorial =
        info && info->KeyExists("TutorialTypeR39") ? info->Get<BeltTutorial>("TutorialTypeR39") : BeltTutorial::Overview;
    currentData = GetTutorialData_R48(tutorial);
    BeltRuneManager_R39::SetTutorialActived(tutorial);
    PlayerInfoScript::Instance()->SaveLK();
    ShowPage(0);
    co_await UIScreen::PushRoutine(info);
}

void BeltRuneWelcomePopupController_R39::ShowPage(int index)
{
    if (index < 0 || index >= currentData.Count()) return;
    mCurrentIndex = index;
    const Page& page = currentData[size_t(index)];
    Write(titleScreen, ZQXLocalization::Get(page.title));
    Write(desc, ZQXLocalization::Get(page.desc));
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(page.odl, screen);
    Switch(pageNumber, currentData.size() > 1);
    Write(pageNumber, Format("{0}/{1}", index + 1, currentData.size()));
    Write(nextLabel, ZQXLocalization::Get(index + 1 < currentData.Count() ? "!!BUTTON_NEXT" : "!!BELT_GOT_IT"));
}

void BeltRuneWelcomePopupController_R39::OnClickNext()
{
    if (mCurrentIndex + 1 < currentData.Count()) ShowPage(mCurrentIndex + 1);
    else Back();
}

void BeltRuneWelcomePopupController_R39::OnEndDrag(PointerEvent& event)
{
    const Vector2 way = event.position - event.pressPosition;
    if (std::abs(way.x) > std::abs(way.y)) ShowPage(mCurrentIndex + (way.x < 0 ? 1 : -1));
}
