#include "events/missions/RewardPopupUIController_r42.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts(
    "frontEnd_reward_popup_r42", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(RewardPopupUIController_r42)
{
    TEMPLATE("Prefabs/frontEnd_reward_popup_r42");
    FIELDS(title, buttonLabel, rewards, rewardPrefab)
    BUTTONS(CloseScreenAndCallback)
}

static std::string TextOf(const ScreenInfo& info, std::string_view key, const char* otherwise)
{
    return ZQXLocalization::Get(info.KeyExists(key) ? info.Get<std::string>(key) : otherwise);
}

Routine RewardPopupUIController_r42::PushRoutine(Ptr<ScreenInfo> info)
{
    Write(title, TextOf(*info, "key_PopupTitle", "!!R42_POPUP_REWARD_TITLE"));
    Write(buttonLabel, TextOf(*info, "key_ButtonLabel", "!!BUTTON_OK"));
    callbackClose = info->TryGet<Callback<>>("call_back_close_popup");
    Empty(rewards);
    for (const Ptr<RewardEntry>& reward : info->TryGet<List<Ptr<RewardEntry>>>("key_ListRewardEntry")) {
        if (!reward) continue;
        const Ref<RewardTileScript> tile = Instantiate(rewardPrefab, rewards)->GetComponentBelow<RewardTileScript>();
        tile->Populate(reward);
        tile->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(reward->Amount));
    }
    return UIScreen::PushRoutine(std::move(info));
}

void RewardPopupUIController_r42::CloseScreenAndCallback()
{
    if (const Callback<> done = std::exchange(callbackClose, nullptr)) done();
    Back();
}
