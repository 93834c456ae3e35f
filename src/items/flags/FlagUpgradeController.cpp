#include "items/flags/FlagUpgradeController.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BoostItem.h"
#include "core/ZQXLocalization.h"
#include "engine/core/List.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "items/flags/FlagBonusController.h"
#include "items/flags/UserFlagData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FlagUpgradeController)
{
    TEMPLATE("Prefabs/frontEnd_flag_upgraded");
    FIELDS(TweenShowStart, TweenLevelup, TweenTextContinue, FlagIcon, FlagLevelCurrent, FlagLevelText, FlagLevelUpgraded)
    FIELDS(parentBonusObject, bonusTilePrefab, btnClose, scrollRectItem)
}

Routine FlagUpgradeController::PushRoutine(Ptr<ScreenInfo> info)
{
    newUserFlagData = info->Get<Ptr<UserFlagData>>("upgraded");
    oldFlagData = info->Get<Ptr<FlagData>>("oldFlagData");
    Empty(parentBonusObject);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(oldFlagData->icon, FlagIcon);
    Write(FlagLevelCurrent, Grouped(oldFlagData->level));
    Write(FlagLevelUpgraded, Grouped(newUserFlagData->flagData->level));
    Write(FlagLevelText, ZQXLocalization::Fill("!!PERK_TIER", ""));
    // Unseen at first, the rows have their places already: the popup doesn't grow while one looks at it.
    const List<Ptr<BoostItem>> before = oldFlagData->GetFlagBoosts(""), boosts = newUserFlagData->GetFlagBoosts("");
    List<Ref<FlagBonusTileUpgraded>> tiles, changed, added;
    for (const Ptr<BoostItem>& boost : boosts) {
        tiles.Add(Instantiate(bonusTilePrefab, parentBonusObject)->GetComponent<FlagBonusTileUpgraded>());
        Write(tiles.back()->bonusDesc, FlagBonusController::Describe(*boost));
    }
    PlayTween(TweenShowStart);
    co_await Seconds(1);

    for (size_t i = 0; i < tiles.size(); ++i) {
        const Ptr<BoostItem>& boost = boosts[i];
        const Ref<FlagBonusTileUpgraded>& tile = tiles[i];
        const Ptr<BoostItem> same = before.Find([&](const Ptr<BoostItem>& old) { return boost->IsTheSameBoost(*old); });
        (same ? changed : added).Add(tile);
        co_await tile->Populate(boost, same);
    }
    scrollRectItem->SetNormalizedPosition({0, 0.5f});
    PlayTween(TweenLevelup);
    co_await Seconds(1);

    for (const Ref<FlagBonusTileUpgraded>& tile : changed) {
        PlayTween(tile->TweenBonusOldBoost);
        tile->playValueUp();
    }
    for (const Ref<FlagBonusTileUpgraded>& tile : added) tile->playNewIconRepeat();
    co_await Seconds(1);
    PlayTween(TweenTextContinue);
    co_await NextFrame();
    co_await UIScreen::PushRoutine(info);
}
