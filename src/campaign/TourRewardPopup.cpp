#include "campaign/TourRewardPopup.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"

DESCRIBE(TourRewardPopup)
{
    TEMPLATE("Prefabs/frontEnd_tour_reward_popup_r34");
    FIELDS(RewardIconPrefab, ItemGridRoot)
}
DESCRIBE(TourRewardPopupItem) { FIELDS(RewardIcon, ShardFrame) }

Routine TourRewardPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(ItemGridRoot);
    Populate(info->TryGet<List<Ptr<ChapterData>>>("Book"));
    return UIScreen::PushRoutine(std::move(info));
}

void TourRewardPopup::Populate(const List<Ptr<ChapterData>>& chapters)
{
    for (const Ptr<ChapterData>& chapter : chapters)
        if (chapter) CreateRewardItem(chapter->ID);
}

void TourRewardPopup::CreateRewardItem(std::string_view chapterId)
{
    const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(chapterId, /*difficulty=*/0);
    if (!map || !ItemGridRoot) return;
    map->LoadLayout();
    Ptr<QuestData> boss;
    for (const auto& [id, node] : map->MapNodesAssignDict())
        if (node->NodeType == CylinderMapNodeType::Quest && node->IsBoss) boss = node->Quest;
    if (!boss || boss->GuaranteedDrop().empty()) return;
    const Ref<SceneObject> icon = Instantiate(RewardIconPrefab, Ref<SceneObject>(&ItemGridRoot->GetObject()));
    if (const auto item = icon->GetComponent<TourRewardPopupItem>())
        item->Populate(*New<RewardEntry>(boss->GuaranteedDrop()), ItemGridRoot->GetCellSize());
}

void TourRewardPopupItem::Populate(const RewardEntry& reward, Vector2 size)
{
    if (!reward.ItemRewarded || !RewardIcon) return;
    const InventoryItemType type = reward.GetItemType();
    Switch(ShardFrame, type == InventoryItemType::Shard);
    if (type == InventoryItemType::Token || type == InventoryItemType::Currency) size.y = size.x;
    if (type != InventoryItemType::Shard) RewardIcon->GetRectTransform().SetSize(size);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(reward.ItemRewarded->GetItemTexturePath(), RewardIcon);
}
