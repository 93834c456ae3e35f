#include "gacha/RewardItem.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "items/RewardEntry.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/WrestlerData.h"

bool PlayerInfoScriptExtension::HasRewardEntry(const RewardEntry& entry)
{
    if (entry.IsSSPoster()) return entry.ItemRewarded->PosterUsage == PosterUsageType::TP;
    LKResourceData& resources = PlayerInfoScript::Resources();
    if (resources.IsInventoryItemAlreadyCollected(entry)) return true;
    resources.AddInventoryItemToCollectedList(entry);
    return false;
}

static void TakeSkinOfSuperstar(RewardItem& item, const WrestlerData& superstar, List<Ptr<RewardEntry>>& skins)
{
    const Ptr<RewardEntry> skin =
        skins.Find([&](const Ptr<RewardEntry>& entry) { return entry->ItemRewarded->Skin->SSGroupID() == superstar.GroupID(); });
    if (!skin) return;
    skins.Remove(skin);
    item.ExtraRewardEntry = skin;
    item.IsDuplicatedExtraRewardEntry = PlayerInfoScriptExtension::HasRewardEntry(*skin);
    if (skin->ConvertedToItem) item.MainRewardEntry->ExtraRewardConvertAmount = skin->ConvertedToItem->Amount;
}

List<RewardItem> PlayerInfoScriptExtension::GetRewardItemsFromRewardEntries_R32(const List<Ptr<RewardEntry>>& entries)
{
    List<RewardItem> items;
    for (const Ptr<RewardEntry>& entry : entries) {
        const bool canBeSecond = entry->IsSSPoster() || entry->GetItemType() == InventoryItemType::Skin;
        items.Add({entry, canBeSecond && HasRewardEntry(*entry), entry->IsSSPoster() && entry->IsNewPoster()});
    }
    return items;
}

List<RewardItem> PlayerInfoScriptExtension::GetRewardItemsFromRewardEntries(const List<Ptr<RewardEntry>>& entries)
{
    List<Ptr<RewardEntry>> skins, others;
    for (const Ptr<RewardEntry>& entry : entries) {
        if (entry->GetItemType() == InventoryItemType::Skin) skins.Add(entry);
        else others.Add(entry);
    }

    List<RewardItem> items;
    for (const Ptr<RewardEntry>& entry : others) {
        RewardItem item{entry};
        if (const Ptr<WrestlerData> superstar = entry->GetRecruit()) {
            item.IsDuplicatedMainRewardEntry = HasRewardEntry(*entry);
            item.CanShowRecruitSuperStarAnimation = entry->IsNewPoster();
            if (!entry->ExtraRewardSkinID.empty()) TakeSkinOfSuperstar(item, *superstar, skins);
        }
        items.Add(std::move(item));
    }
    for (const Ptr<RewardEntry>& skin : skins) items.Add({skin, HasRewardEntry(*skin)});
    return items;
}
