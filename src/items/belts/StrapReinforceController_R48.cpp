#include "items/belts/StrapReinforceController_R48.h"

#include "items/belts/BeltReinforceController_R39.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"

DESCRIBE(StrapReinforceController_R48)
{
    TEMPLATE("Prefabs/frontEnd_strap_reinforce_r48");
    FIELDS(reinforceController)
}

static constexpr const char* kScreen = "frontEnd_strap_reinforce_r48";
static const ScreenFacts s_facts(kScreen, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

void StrapReinforceController_R48::ShowStrapEquipPopup(const Ptr<BeltItem_R39>& belt, Callback<bool> reinforced)
{
    UIManager::Instance()->QueuePush(
        kScreen, New<ScreenInfo>(ScreenInfo{{"belt_item", belt}, {"callback", std::move(reinforced)}}), /*showOnTop=*/true);
}

Routine StrapReinforceController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    reinforceController->Populate(info->Get<Ptr<BeltItem_R39>>("belt_item"), info->TryGet<Callback<bool>>("callback"));
    co_await UIScreen::PushRoutine(info);
}
