#include "gacha/loot/GachaRewardTileScript.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/superstars/UICSSBonusIconLootStoreController_R44.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneFace.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/SkinTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

using Tag = GachaRewardPoster::TagName;

DESCRIBE(GachaRewardTileScript)
{
    TEMPLATE("Prefabs/frontEnd_gacha_reward_tile");
    FIELDS(image, range, SingleStarListObj, bronzeSprite, silverSprite, goldSprite, shardFrame, shardBanner, shardAmount)
    FIELD(lstSingleStars).Size(6);
    OPTIONAL_FIELDS(background, imgSticker, newRarityStar, txtTagName, txtNewRarityStar, lstFromStars, lstToStars)
    OPTIONAL_FIELDS(MultiStarListObj, baseContainer, r39Container, chasePrizeCardBg, lstTagSprites)
    OPTIONAL_FIELDS(runeTilePrefab, beltTilePrefab, classTierTemplate, classTierParent, skinTileScript, mCSSRBEController)
    BUTTONS(OnClick)
}

static constexpr int kTiers = 3, kMostStarsInARow = 5;
static WrestlerTier TierOf(int tierAndRarity) { return WrestlerTier(tierAndRarity % kTiers); }
static int StarsOf(int tierAndRarity) { return tierAndRarity / kTiers + 1; }

// ---- Filling it

void GachaRewardTileScript::Populate(const Ptr<GachaRewardTileData>& row)
{
    data = row;
    item = row->itemRewarded;
    index = 0;
    Switch(skinTileScript, false);
    Fill(row->min, row->max);
}

void GachaRewardTileScript::Populate(const Ptr<InventoryItem>& reward, int amount, const Ptr<GachaRewardTileData>& row, int place)
{
    data = row;
    item = reward;
    index = place;
    const Ptr<RewardEntry> entry = place < row->lstRewardEntry.Count() ? row->lstRewardEntry[size_t(place)] : nullptr;
    const bool hasSkin = entry && !entry->ExtraRewardSkinID.empty();
    Switch(skinTileScript, hasSkin);
    if (hasSkin && skinTileScript) skinTileScript->Populate(entry->ExtraRewardSkinID);
    Fill(amount, amount);
}

void GachaRewardTileScript::Fill(int least, int most)
{
    type = data->type;
    Switch(background, true);
    if (data->isChasePrize && background) {
        background->SetSprite(chasePrizeCardBg);
        background->SetColor({1, 1, 1, 1});
    }
    if (item) item->LoadItemTextureToImage(image);
    for (const Ref<SceneObject>& part : {SingleStarListObj, MultiStarListObj}) Switch(part, false);
    Switch(newRarityStar, false);
    Switch(shardFrame, type == GachaRewardType::Shard);
    Switch(shardBanner, type == GachaRewardType::Shard);
    Switch(range, type != GachaRewardType::Wrestler && type != GachaRewardType::Shard);
    Switch(classTierParent, type == GachaRewardType::Wrestler);
    isShowReward = false;

    switch (type) {
    case GachaRewardType::Wrestler: ShowSuperstar(least, most); break;
    case GachaRewardType::Shard: ShowShards(least, most); break;
    case GachaRewardType::Skin:
        Switch(background, false);
        Write(range, item && item->Skin && item->Skin->SkinVisual() ? item->Skin->SkinVisual()->SkinName() : "");
        break;
    case GachaRewardType::TP: Write(range, DescribeAmount("!!GACHA_REWARD_TP_RANGE", least, most)); break;
    default:
        Write(range, DescribeAmount("!!GACHA_REWARD_DEFAULT_RANGE", least, most) + " " +
                         (item ? ZQXLocalization::Get(RewardEntry(item, most).DisplayName()) : ""));
        isShowReward = true;
    }
    UpdateSticker();
    PopulateRuneBeltGen();
    if (mCSSRBEController)
        mCSSRBEController->Populate(
            index < data->CSSRBEEventsList.Count() ? data->CSSRBEEventsList[size_t(index)] : GachaRewardTileData::Contests(), false);
}

std::string GachaRewardTileScript::DescribeAmount(std::string_view rangeKey, int least, int most) const
{
    if (least == most) return ZQXLocalization::GetFormattedNumber(least);
    return ZQXLocalization::Fill(rangeKey, ZQXLocalization::GetFormattedNumber(least), ZQXLocalization::GetFormattedNumber(most));
}

// ---- Superstars

void GachaRewardTileScript::ShowSuperstar(int least, int most)
{
    ShowClassTier();
    if (least == most && newRarityStar && txtNewRarityStar && StarsOf(least) > kMostStarsInARow)
        return WrestlerTileScript::SetNewRarityStars(StarsOf(least), TierOf(least), newRarityStar, txtNewRarityStar, SingleStarListObj);
    const bool isRange = least != most && MultiStarListObj;
    Switch(SingleStarListObj, !isRange);
    Switch(MultiStarListObj, isRange);
    ShowStars(isRange ? lstFromStars : lstSingleStars, least);
    if (isRange) ShowStars(lstToStars, most);
}

void GachaRewardTileScript::ShowStars(const List<Ref<Image>>& stars, int tierAndRarity) const
{
    for (int i = 0; i < stars.Count(); ++i) {
        stars[size_t(i)]->SetSprite(GenerateStar(TierOf(tierAndRarity)));
        Switch(stars[size_t(i)], i < StarsOf(tierAndRarity));
    }
}

void GachaRewardTileScript::ShowClassTier()
{
    if (!classTierInfo) classTierInfo = ClassTierInfoController::Make(classTierTemplate, classTierParent);
    const Ptr<WrestlerData> superstar = item ? item->GetRecruit() : nullptr;
    if (classTierInfo && superstar) classTierInfo->SetClassTierDisplayInfo(superstar->SSGroup());
}

Ptr<Sprite> GachaRewardTileScript::GenerateStar(WrestlerTier tier) const
{
    switch (tier) {
    case WrestlerTier::Bronze: return bronzeSprite;
    case WrestlerTier::Silver: return silverSprite;
    case WrestlerTier::Gold: return goldSprite;
    default: return nullptr;
    }
}

std::string GachaRewardTileScript::IntToTierAndRarityString(int value)
{
    return ZQXLocalization::Fill("!!GACHA_REWARD_WRESTLER_DESC", StarsOf(value), WrestlerTIerExtensions::ToLocalizedString(TierOf(value)));
}

// ---- The rest

void GachaRewardTileScript::ShowShards(int least, int most) { Write(shardAmount, DescribeAmount("!!GACHA_REWARD_TP_RANGE", least, most)); }

std::string GachaRewardTileScript::GetShardAmountString() const { return shardAmount ? shardAmount->GetText() : ""; }

void GachaRewardTileScript::UpdateSticker()
{
    const Ptr<GachaRewardPoster> poster = item ? item->RewardPoster : nullptr;
    const Tag tag = poster ? poster->tagName : Tag::None;
    if (poster) Write(txtTagName, poster->stickerName.empty() ? "" : ZQXLocalization::Get(poster->stickerName));
    static constexpr int kPlaces[] = {-1, 3, 0, 1, 2}; // of the pictures, by tag
    const int place = kPlaces[int(tag)];
    if (place >= 0 && place < lstTagSprites.Count() && imgSticker) imgSticker->SetSprite(lstTagSprites[size_t(place)]);
    Switch(imgSticker, tag != Tag::None);
}

void GachaRewardTileScript::PopulateRuneBeltGen()
{
    if (!baseContainer) return;
    const bool isGenerator = item && item->IsBeltRuneGenerator();
    Switch(baseContainer, !isGenerator);
    Switch(r39Container, isGenerator);
    if (isGenerator)
        BeltRuneFace{baseContainer, r39Container, runeTilePrefab, beltTilePrefab, _runeTile, _beltTile}.Show(New<RewardEntry>(item, 1));
}

// ---- Taps

void GachaRewardTileScript::OnClick()
{
    if (!OnClickCallback || !data) return;
    if (!isShowReward) return OnClickCallback(this);
    const Ptr<RewardEntry> entry = index < data->lstRewardEntry.Count() ? data->lstRewardEntry[size_t(index)]
                                   : item                               ? New<RewardEntry>(item, 1)
                                                                        : nullptr;
    if (!entry) return;
    if (entry->IsShard()) InventoryModalsScript::ShowReward(entry, {}, GetShardAmountString());
    else if (entry->IsBeltRuneGenerator()) BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(entry);
    else if (entry->IsGrabbag()) InventoryModalsScript::ShowDetailGrabBagPreview(*entry);
    else InventoryModalsScript::ShowReward(entry, {.noButtons = true});
}
