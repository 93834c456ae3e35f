#include "battle/results/PostMatchRewardScrollerTile.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

DESCRIBE(PostMatchRewardScrollerTile)
{
    FIELDS(val_RewardType, RewardSpawnPoint)
    OPTIONAL_FIELDS(
        LootCrateBG, ssMentorParent, WrestlerTilePrefab, LootCrateWhiteClosed, LootCrateWhiteOpen, LootCrateGoldClosed, LootCrateGoldOpen)
}

void PostMatchRewardScrollerTile::SetLootCrateBGByType(LootCrateType type, bool isOpen)
{
    Switch(LootCrateBG, type != LootCrateType::None);
    if (!LootCrateBG) return;
    switch (type) {
    case LootCrateType::White: LootCrateBG->SetSprite(isOpen ? LootCrateWhiteOpen : LootCrateWhiteClosed); break;
    case LootCrateType::Gold: LootCrateBG->SetSprite(isOpen ? LootCrateGoldOpen : LootCrateGoldClosed); break;
    default: LootCrateBG->SetSprite(nullptr);
    }
}

Ref<PrizeButtonTileScript> PostMatchRewardScrollerTile::MakeTile(LootCrateType crate)
{
    return UITemplates::CreateInstance<PrizeButtonTileScript>(RewardSpawnPoint, "frontEnd_prize_button_tile", /*createNewInstance=*/true);
}

void PostMatchRewardScrollerTile::Populate(LootCrateType crate, const std::string& caption, const Ptr<Sprite>& picture,
    const std::string& amount, const Look& look, Callback<Ref<SceneObject>> onClick)
{
    SetLootCrateBGByType(crate, true);
    Write(val_RewardType, caption);
    MakeTile(crate)->Populate(picture, amount, std::move(onClick), look);
}

void PostMatchRewardScrollerTile::Populate(
    LootCrateType crate, const std::string& caption, const Ptr<RewardEntry>& reward, const Look& look)
{
    SetLootCrateBGByType(crate, bool(reward));
    const std::string name = reward ? reward->DisplayName() : "";
    Write(val_RewardType, name.empty() || name == caption ? caption : "<color=white>" + name + "</color>\n" + caption);
    if (reward) MakeTile(crate)->Populate(reward, look);
}

void PostMatchRewardScrollerTile::PopulateHealthLootBox(
    LootCrateType crate, const std::string& caption, bool isOpened, const Look& look, int healthPercent)
{
    SetLootCrateBGByType(crate, isOpened);
    Write(val_RewardType, caption);
    if (isOpened && healthPercent != -1) MakeTile(crate)->PopulateHealthLootBox(healthPercent, look.isSpacey);
}

void PostMatchRewardScrollerTile::PopulateSmallSuperstars(const Ptr<WrestlerItem>& mentor, bool isOverlayAnimationUI)
{
    isMentorBonus = true;
    if (!isOverlayAnimationUI) InitMentorBonusVFX();
    if (!mentor || !WrestlerTilePrefab || !ssMentorParent) return;
    const Ref<SceneObject> made = Instantiate(WrestlerTilePrefab, ssMentorParent);
    made->GetTransform().SetLocalScale({0.5f, 0.5f, 0.5f});
    const Ref<WrestlerTileScript> tile = made->GetComponent<WrestlerTileScript>();
    tile->TileMode = WrestlerTileMode::FactionChatRequestMessage;
    tile->Populate(mentor);
}

void PostMatchRewardScrollerTile::OnEnabled()
{
    if (isMentorBonus) InitMentorBonusVFX();
}

void PostMatchRewardScrollerTile::InitMentorBonusVFX()
{
    const Ref<SceneObject> prefab = ZQXResourceManager::LoadTemplate("Mentor/Prefabs/FX_MentorBonusItem");
    if (!prefab) return;
    Transform& sparks = Instantiate(prefab, &GetObject())->GetTransform();
    sparks.SetLocalPosition({0, 17, 0});
    sparks.SetLocalScale({3, 3, 3});
}
