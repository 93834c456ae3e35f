#include "superstars/skins/SkinUnlockPresentationController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "superstars/skins/SkinModalController.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SkinUnlockPresentationController)
{
    TEMPLATE("Prefabs/frontEnd_skin_unlock_presentation");
    FIELDS(skinIcon, startUnlockTween)
    OPTIONAL_FIELDS(skinName, FireworkBurst, UnlockSFX)
    BUTTONS(OnClickContinue)
}

Routine SkinUnlockPresentationController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_waiting = info->Get<List<std::string>>(KEY_SKIN_IDS);
    m_unveiling = StartRoutine(Unveil(info->Get<bool>(KEY_IS_AUTO) ? 0.3f : 0.1f));
    co_await UIScreen::PushRoutine(info);
}

Routine SkinUnlockPresentationController::Unveil(float startDelay)
{
    co_await Seconds(startDelay);
    StartRoutine(FireworkBurstAfterDelay());
    PlaySound(UnlockSFX);
    if (const Ref<SkinModalController> modal = UIManager::Instance()->TryGetScreen<SkinModalController>()) modal->PlayShrinkFrameTween();
    while (!m_waiting.empty()) {
        co_await LoadSkinIcon(m_waiting.front());
        co_await PlayToEnd(startUnlockTween);
        UnlockSkin(m_waiting.front());
        m_waiting.RemoveAt(0);
    }
    UIScreen::Back();
}

void SkinUnlockPresentationController::OnClickContinue()
{
    m_unveiling.Stop();
    for (const std::string& skin : std::exchange(m_waiting, {})) UnlockSkin(skin);
    UIScreen::Back();
}

Routine SkinUnlockPresentationController::FireworkBurstAfterDelay()
{
    co_await Seconds(0.95);
    Switch(FireworkBurst, true);
}

// The loader answers, too, when there is no such picture.
Routine SkinUnlockPresentationController::LoadSkinIcon(std::string skinID)
{
    const Ptr<SkinData> skin = SkinDataManager::Instance().GetData(skinID, true);
    const Ptr<SkinVisualData> visual = skin ? skin->SkinVisual() : nullptr;
    if (!visual) co_return;
    Write(skinName, visual->SkinName());
    const auto isLoaded = std::make_shared<bool>(false);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(
        visual->SkinIcon(), skinIcon, [isLoaded](const Ptr<Texture>&) { *isLoaded = true; }, {.fadesIn = false});
    co_await Until([isLoaded] { return *isLoaded; });
}

// It stays new until its superstar wears it.
void SkinUnlockPresentationController::UnlockSkin(const std::string& skinID)
{
    NewSkinsStackManager::SetUnlockPresentationPlayed(skinID);
    const Ptr<SkinData> skin = SkinDataManager::Instance().GetData(skinID, true);
    const Ptr<WrestlerItem> wrestler = skin ? PlayerInfoScript::Resources().GetWrestlerBySSGroupID(skin->SSGroupID()) : nullptr;
    if (wrestler && wrestler->EquipedSkinVisual && wrestler->EquipedSkinVisual->ID == skin->SkinVisualID())
        NewSkinsStackManager::Remove(skinID);
}
