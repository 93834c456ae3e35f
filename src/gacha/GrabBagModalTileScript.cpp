#include "gacha/GrabBagModalTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/UICSSBonusIconStore_R44.h"
#include "gacha/GrabBagMysteryData.h"
#include "gacha/GrabBagPoolData.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneFace.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/FitPicture.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

using PoolItem = GrabBagInfo::PoolItemData;
using Type = GrabBagInfo::PoolItemType;

static constexpr float kBeltScale = 0.55f;

DESCRIBE(GrabBagModalTileScript)
{
    TEMPLATE("Prefabs/Bags/ContentTile");
    FIELDS(ItemImage, ItemImageSmall, DescriptionText, shardFrame, baseContainer, r39Container)
    OPTIONAL_FIELDS(runeTilePrefab, beltTilePrefab, cssBonusIcon)
    BUTTONS(OnClickTile)
}

// ---- The amounts in words

static std::string DescribeSuperstar(int stars, WrestlerTier tier)
{
    return ZQXLocalization::Fill("!!GACHA_REWARD_WRESTLER_DESC", stars, WrestlerTIerExtensions::ToLocalizedString(tier));
}

// The group is sorted by tier, then by stars.
static std::string DescribeSuperstars(const GrabBagInfo::PoolGroup& group, const Ptr<PosterData>& poster)
{
    const Ptr<WrestlerData> shown = poster ? poster->WrestlerToRecruit() : nullptr;
    List<std::pair<int, WrestlerTier>> ranks;
    for (const PoolItem& item : group.items) {
        const Ptr<WrestlerData> superstar = item.inventory->GetRecruit();
        if (!shown || (superstar && superstar->GroupID() == shown->GroupID())) ranks.Add({item.val, item.tier});
    }
    if (ranks.empty()) return {};
    if (shown && ranks.size() == 1 && group.items.size() > 1) return DescribeSuperstar(shown->Rarity(), shown->Tier());

    auto [lowest, highest] = std::ranges::minmax(ranks);
    if (!shown) {
        lowest.second = ranks.front().second;
        highest.second = ranks.back().second;
    }
    const std::string from = DescribeSuperstar(lowest.first, lowest.second);
    if (lowest == highest) return from;
    const std::string to = DescribeSuperstar(highest.first, highest.second);
    return ZQXLocalization::Fill("!!GACHA_REWARD_WRESTLER_RANGE", from, "\n", to);
}

std::string GrabBagModalTileScript::DescribeAmounts(const PoolGroup& group, const Ptr<PosterData>& poster, const std::string& title)
{
    if (group.items.empty() || group.type() == Type::Skin) return {};
    if (group.HoldsSuperstars()) return DescribeSuperstars(group, poster);

    const auto [least, most] = std::ranges::minmax_element(group.items, {}, &PoolItem::val);
    const int min = least->val, max = most->val;
    const auto singleOrRange = [&](std::string_view single, std::string_view range) {
        if (min == max) return ZQXLocalization::FillTag(single, "<value>", Grouped(min));
        return ZQXLocalization::Fill(range, Grouped(min), Grouped(max));
    };
    if (group.type() == Type::PosterTP) return singleOrRange("!!TP_VALUE", "!!GRAB_BAG_POOL_ITEM_TP");
    if (group.type() == Type::Shard) return singleOrRange("!!R29_SHARD_VALUE", "!!R29_GRAB_BAG_POOL_ITEM_SHARD");

    const std::string range = ZQXLocalization::Get("!!GRAB_BAG_POOL_ITEM_GENERIC");
    if (group.type() == Type::Token && title.empty()) {
        const std::string rarity = ZQXLocalization::Get("!!RARITY") + " ";
        return min == max ? "" : Format(range, rarity + Grouped(min), rarity + Grouped(max));
    }
    const std::string amounts = min == max ? Grouped(std::max(min, 1)) : Format(range, Grouped(min), Grouped(max));
    if (title.empty()) return amounts;
    const bool isOne = max == 1 && group.items.size() == 1; // "1 Silver Whistle"
    return amounts + " " + (isOne ? New<RewardEntry>(group.items.front().inventory, 1)->DisplayName() : ZQXLocalization::Get(title));
}

// ---- Filling it

void GrabBagModalTileScript::OnCreated()
{
    if (ItemImage) mItemImageOrigSize = ItemImage->GetRectTransform().GetSize();
    if (ItemImageSmall) mItemImageSmallOrigSize = ItemImageSmall->GetRectTransform().GetSize();
}

void GrabBagModalTileScript::OnEnabled()
{
    if (std::exchange(mActivateAutoResize, false)) StartRoutine(AutoResize());
}

void GrabBagModalTileScript::PopulateODL(const PoolGroup& group, Look look)
{
    Switch(baseContainer, true);
    Switch(r39Container, false);
    if (const Ptr<GrabBagMysteryData> mystery = group.MysteryData()) {
        if (look.texturePath.empty()) look.texturePath = mystery->TextureName;
        if (look.title.empty()) look.title = mystery->Title();
        if (look.detail.empty()) look.detail = mystery->Description();
    }
    Populate(group, look);
}

void GrabBagModalTileScript::Populate(const PoolGroup& group, const Look& look)
{
    ToggleImage(look.isSmall);
    mOnDemandLoosePath = look.texturePath;
    ActiveImage()->SetOverrideSprite(look.texturePath.empty() ? look.sprite : nullptr);
    if (!look.texturePath.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(look.texturePath, ActiveImage());
    Switch(shardFrame, group.type() == Type::Shard);
    mItemInfoTitle = look.title;
    mItemInfoDetail = look.detail;
    ShowText(look.text.empty() ? DescribeAmounts(group, look.poster, look.title) : look.text);
    mActivateAutoResize = look.resizes;
    if (GetObject().IsActive()) OnEnabled();
    if (!group.items.empty()) ShowContestBonus(group.items.front().inventory);
}

void GrabBagModalTileScript::Populate(const Ptr<RewardEntry>& reward, const List<PoolGroup>& groups)
{
    const Ptr<InventoryItem>& item = reward->ItemRewarded;
    if (!item) return;
    ToggleImage(false);
    reward->LoadItemTextureToImage(ItemImage);
    mOnDemandLoosePath = item->GetItemTexturePath();
    Switch(shardFrame, reward->IsShard());
    mItemInfoTitle = reward->GetItemName();
    mItemInfoDetail = item->GetItemDescription();

    const auto isTheReward = [id = item->GetItemID()](const PoolItem& entry) { return entry.grabBagPool->ItemID.find(id) != id.npos; };
    for (const PoolGroup& group : groups) {
        const int place = group.items.FindIndex(isTheReward);
        if (place < 0) continue;
        const Ptr<PosterData>& poster = group.items[size_t(place)].inventory->Poster;
        const Ptr<WrestlerData> superstar = poster && group.items.size() > 1 ? poster->WrestlerToRecruit() : nullptr;
        ShowText(superstar ? DescribeSuperstar(superstar->Rarity(), superstar->Tier()) : DescribeAmounts(group, nullptr, mItemInfoTitle));
        break;
    }
    PopulateRuneBeltGen(item);
    ShowContestBonus(item);
}

void GrabBagModalTileScript::PopulateRuneBeltGen(const Ptr<InventoryItem>& item)
{
    if (!baseContainer || !item || !item->IsBeltRuneGenerator()) return;
    mInventoryItem = item;
    Write(DescriptionText, ZQXLocalization::Get(item->GetItemName()));
    BeltRuneFace{baseContainer, r39Container, runeTilePrefab, beltTilePrefab, _runeTile, _beltTile, kBeltScale}.Show(
        New<RewardEntry>(item, 1));
}

void GrabBagModalTileScript::ShowText(const std::string& text)
{
    Write(DescriptionText, text);
    if (mItemInfoDetail.empty()) mItemInfoDetail = text;
}

void GrabBagModalTileScript::ShowContestBonus(const Ptr<InventoryItem>& item)
{
    if (!cssBonusIcon) return;
    if (const auto events = CSSManager_R44::GetRBEEventsForCSS(item); !events.empty())
        cssBonusIcon->Populate(events, /*isLocked*/ false, UICSSIconLocation::LootStore);
}

void GrabBagModalTileScript::ToggleImage(bool useSmallImage)
{
    m_isSmall = useSmallImage;
    Switch(ItemImage, !useSmallImage);
    Switch(ItemImageSmall, useSmallImage);
}

Routine GrabBagModalTileScript::AutoResize()
{
    while (!ActiveImage()->GetShownSprite()) co_await NextFrame();
    FitPicture(*ActiveImage(), m_isSmall ? mItemImageSmallOrigSize : mItemImageOrigSize);
}

// ---- Taps

void GrabBagModalTileScript::SetClickable(bool clickable)
{
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(clickable);
}

void GrabBagModalTileScript::OnClickTile()
{
    const Ref<Image>& image = ActiveImage();
    if (!image) return;
    onClick();
    if (mInventoryItem) return BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(New<RewardEntry>(mInventoryItem, 1));
    InventoryModalsScript::ShowGeneric({.picture = image->GetShownSprite(),
        .texturePath = mOnDemandLoosePath,
        .title = mItemInfoTitle,
        .description = mItemInfoDetail,
        .isShard = shardFrame && shardFrame->IsActiveItself()});
}
