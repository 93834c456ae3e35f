#include "items/belts/RuneTileScript_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BuffRuneGeneratorData.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/RuneRarityData.h"
#include "items/belts/RuneSetData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RuneTileScript_R39)
{
    TEMPLATE("R39/Prefabs/Rune/RuneTile_R39");
    FIELDS(mainEffectTextureIcon, amountText)
    OPTIONAL_FIELDS(rarityBorderTexture, setTexture, levelText, starText, selectedObj, selectedObjCheckGreen, overlayGroup, newBadgeObj,
        AwardInMailContainer, equipedGroup, wrestlerGroup, beltEquipedGroup, wrestlerItemTemplate, revealTween)
    BUTTONS(OnTapRuneItem)
}

static void Load(const std::string& path, const Ref<Image>& image)
{
    Switch(image, !path.empty());
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

static std::string BorderOf(RuneRarity rarity)
{
    const Ptr<RuneRarityData> row = RuneRarityDataManager_R39::Instance().GetDataByRarity(rarity);
    return row ? row->Textures : "";
}
static std::string IconOfSet(const Ptr<RuneSetData>& set) { return !set ? "" : set->Texture.empty() ? set->Icon : set->Texture; }

void RuneTileScript_R39::SetClick(Callback<> onClick)
{
    onclickRuneTileCallback = std::move(onClick);
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(bool(onclickRuneTileCallback));
}

void RuneTileScript_R39::Populate(const Ptr<RuneItem_R39>& rune, Callback<> onClick, const std::string& amount, RuneTileMode mode)
{
    RuneItem = rune;
    tileMode = mode;
    SetClick(std::move(onClick));
    const bool isBuff = rune->Type == RuneType::Buff;
    const Ptr<BuffRuneEffectData> effect = rune->data ? rune->data->PrimaryEffect() : nullptr;
    Load(isBuff ? BorderOf(rune->Rarity()) : "", rarityBorderTexture);
    Load(isBuff ? effect ? effect->TextureFull : "" : rune->data ? rune->data->Textures : "", mainEffectTextureIcon);
    Load(isBuff && rune->data ? IconOfSet(rune->data->SetData()) : "", setTexture);
    Switch(levelText, isBuff);
    Switch(starText, isBuff);
    if (isBuff) {
        OnUpgradeSuccess();
        Write(starText, std::to_string(rune->data ? rune->data->StarLvl() : 0));
    }
    SetAmountText(amount);
    const bool isRevealed = mode == RuneTileMode::GachaRevealAnim || mode == RuneTileMode::GrabbagRevealAnim;
    SetActiveMailIcons(rune->IsSendToMailReward() && !isRevealed);
    Switch(newBadgeObj, mode == RuneTileMode::Inventory && rune->IsNew());
    ShowMarks(false, false, true);
    ShowWearer();
}

void RuneTileScript_R39::ShowWearer()
{
    const bool isAsked = tileMode == RuneTileMode::Inventory || tileMode == RuneTileMode::RuneDetailInventory;
    const Ptr<BeltItem_R39> belt = isAsked ? RuneItem->BeltItem() : nullptr;
    const Ptr<WrestlerItem> wearer = belt ? belt->wrestlerItem() : nullptr;
    Switch(equipedGroup, isAsked && RuneItem->IsEquiped());
    Switch(wrestlerGroup, bool(wearer));
    Switch(beltEquipedGroup, !wearer);
    if (!wearer || !wrestlerGroup || !wrestlerItemTemplate) return;
    if (!wrestlerTile) wrestlerTile = Instantiate(&wrestlerItemTemplate->GetObject(), wrestlerGroup)->GetComponent<WrestlerTileScript>();
    wrestlerTile->TileMode = WrestlerTileMode::FactionChatRequestMessage;
    wrestlerTile->Populate(wearer);
}

void RuneTileScript_R39::Populate(const Ptr<RuneData>& row, Callback<> onClick) { Populate(New<RuneItem_R39>(row), std::move(onClick)); }

// It shows what is certain: the only rarity, set or effect, and from which to which stars.
void RuneTileScript_R39::PopulateGenerator(const Ptr<BuffRuneGeneratorData>& generator, Callback<> onClick)
{
    RuneItem = nullptr;
    SetClick(std::move(onClick));
    for (const Ref<SceneObject>& part : {equipedGroup, AwardInMailContainer, selectedObj, newBadgeObj}) Switch(part, false);
    Switch(levelText, false);
    SetAmountText("");
    const List<int>& stars = generator->Stars;
    Switch(starText, !stars.empty());
    if (!stars.empty()) Write(starText, std::to_string(stars[0]) + (stars.size() > 1 ? "–" + std::to_string(stars.back()) : ""));
    const auto rarity = generator->Rarities.size() == 1 ? Parse<RuneRarity>(generator->Rarities[0]) : std::nullopt;
    Load(rarity ? BorderOf(*rarity) : "", rarityBorderTexture);
    Load(generator->SetIDs.size() == 1 ? IconOfSet(RuneSetDataManager_R39::Instance().GetData(generator->SetIDs[0])) : "", setTexture);
    const Ptr<BuffRuneEffectData> effect =
        generator->PrimaryEffects.size() == 1 ? BuffRuneEffectDataManager_R39::Instance().GetData(generator->PrimaryEffects[0]) : nullptr;
    const Ptr<BeltSlotData> slot = BeltSlotDataManager_R39::Instance().GetData(std::to_string(generator->SlotID));
    Load(effect ? effect->TextureFull : slot ? slot->Texture : "", mainEffectTextureIcon);
}

// ---- Beside that

void RuneTileScript_R39::OnTapRuneItem()
{
    Switch(newBadgeObj, false);
    if (const Callback<> action = onclickRuneTileCallback) action();
}
void RuneTileScript_R39::SetAmountText(const std::string& amount) { Write(amountText, amount); }
void RuneTileScript_R39::SetActiveMailIcons(bool shown) { Switch(AwardInMailContainer, shown); }
void RuneTileScript_R39::OnUpgradeSuccess() { Write(levelText, ZQXLocalization::Fill("!!R39_PLATE_LEVEL_TITLE", RuneItem->Level)); }
void RuneTileScript_R39::ShowMarks(bool isSelected, bool isOneOfSeveral, bool isUsable)
{
    const bool isListed = tileMode == RuneTileMode::Inventory;
    Switch(selectedObj, isListed && isSelected);
    Switch(selectedObjCheckGreen, isListed && isSelected && isOneOfSeveral);
    Switch(overlayGroup, isListed && !isUsable);
}

void RuneTileScript_R39::ResetAnimState()
{
    if (revealTween) revealTween->ResetToBeginning();
}

void RuneTileScript_R39::PlayRevealAnim(Callback<> done)
{
    constexpr float kSeconds[] = {2.2f, 2.2f, 2.2f, 2.5f, 2.9f, 0}; // by rarity
    m_reveal.Play(*this, revealTween, RuneItem ? kSeconds[int(RuneItem->Rarity())] : 0, [tile = Ref(this), done] {
        if (tile && tile->RuneItem) tile->SetActiveMailIcons(tile->RuneItem->IsSendToMailReward() && !tile->isOneOfMany);
        if (done) done();
    });
}
