#include "superstars/shards/ShardConvertTutorialPopupController.h"

#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "superstars/shards/ShardConversionPopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Popup = ShardConversionPopupController;

DESCRIBE(ShardConvertTutorialPopupController)
{
    TEMPLATE("Prefabs/frontEnd_shard_convert_tutorial_popup_r56");
    BUTTONS(OnClickOkButton)
}

Routine ShardConvertTutorialPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    wrestlerNeedToConvertShard = info ? info->TryGet<Ptr<WrestlerItem>>(Popup::SS_Key) : nullptr;
    co_await ShardWelcomePromptController::PushRoutine(info);
}

void ShardConvertTutorialPopupController::SetTitle(int) { Write(title, ZQXLocalization::Get("!!R56_SHARD_CONVERT_TUTORIAL_TITLE")); }

void ShardConvertTutorialPopupController::OnClickOkButton()
{
    Preferences::SetInt("ViewedShardConvertTutorial", 1);
    CloseScreen();
    if (wrestlerNeedToConvertShard)
        UIManager::Instance()->QueuePush(
            Popup::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Popup::SS_Key, wrestlerNeedToConvertShard}, {Popup::Tutorial_Key, true}}));
}
