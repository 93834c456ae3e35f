#pragma once
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "engine/core/Enum.h"

// One reward of the strip in the summary: what it is for, and its picture, perhaps in the crate that it came in.
class PostMatchRewardScrollerTile : public Component {
    COMPONENT(PostMatchRewardScrollerTile, Component)
public:
    ENUM_IN_CLASS(LootCrateType, None = 0, White, Silver, Gold)
    using Look = PrizeButtonTileScript::Look;

    void Populate(LootCrateType crate, const std::string& caption, const Ptr<Sprite>& picture, const std::string& amount, const Look& look,
        Callback<Ref<SceneObject>> onClick = nullptr);
    void Populate(LootCrateType crate, const std::string& caption, const Ptr<RewardEntry>& reward, const Look& look);
    void PopulateHealthLootBox(LootCrateType crate, const std::string& caption, bool isOpened, const Look& look, int healthPercent);
    // Who has earned it. Over the summary the tile sparkles as it comes up, elsewhere at once.
    void PopulateSmallSuperstars(const Ptr<WrestlerItem>& mentor, bool isOverlayAnimationUI);
    void InitMentorBonusVFX();
    void SetLootCrateBGByType(LootCrateType type, bool isOpen);

    Ref<Image> LootCrateBG;
    Ref<Text> val_RewardType;
    Ref<SceneObject> ssMentorParent, WrestlerTilePrefab, RewardSpawnPoint;
    Ptr<Sprite> LootCrateWhiteClosed, LootCrateWhiteOpen, LootCrateGoldClosed, LootCrateGoldOpen;

    void OnEnabled() override;

private:
    bool isMentorBonus = false;
    Ref<PrizeButtonTileScript> MakeTile(LootCrateType crate);
};
