#include "items/tiles/RewardLayout.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(RewardLayoutScale) { FIELDS(scale, itemsType) }
DESCRIBE(RewardLayout)
{
    FIELDS(parents, scaleDatas)
    OPTIONAL_FIELDS(grContainer)
}
DESCRIBE(RewardLayoutAuto) { FIELDS(layouts) }

// ---- One layout

Ref<SceneObject> RewardLayout::GetParent(int index) const
{
    if (grContainer) return grContainer;
    return index >= 0 && index < parents.Count() ? parents[size_t(index)] : nullptr;
}

void RewardLayout::DestroyChildren()
{
    Empty(grContainer);
    for (const Ref<SceneObject>& place : parents) Empty(place);
}

void RewardLayout::Populate(const List<std::string>& rewards, const Ref<SceneObject>& prefab)
{
    DestroyChildren();
    for (int i = 0; i < rewards.Count(); ++i) {
        const Ref<SceneObject> parent = GetParent(i);
        if (!parent) return;
        if (prefab) Instantiate(prefab, parent);
        else MakeTile(parent, rewards[size_t(i)]);
    }
}

void RewardLayout::OnClick(const RewardEntry& reward)
{
    InventoryModalsScript::ShowReward(New<RewardEntry>(reward.ItemRewarded, 1), {.noButtons = true});
}

// None for a text that is no item with its amount: its place stays empty.
Ref<SceneObject> RewardLayout::MakeTile(const Ref<SceneObject>& parent, const std::string& reward)
{
    const size_t colon = reward.find(':');
    int amount = 0;
    if (colon == reward.npos || !TryParseNumber(std::string_view(reward).substr(colon + 1), amount)) return nullptr;
    const auto entry = New<RewardEntry>(std::string_view(reward).substr(0, colon), amount);
    const Ref<SceneObject> tile = ItemManager::Instance()->PopulateItemPanel(
        parent, entry, {.posterMode = PosterTileMode::PosterReveal, .explainsBeltsAndRunes = true});
    if (!tile) return nullptr;
    ApplyScale(*tile, *entry);
    const std::string count = "x" + ZQXLocalization::GetFormattedNumber(amount);
    if (const Ref<PosterTileScript> poster = tile->GetComponent<PosterTileScript>(); poster && !entry->IsShard())
        poster->OnClickCallback = [entry](Ref<PosterTileScript>) { OnClick(*entry); };
    const auto explain = [entry] { OnClick(*entry); };
    if (const Ref<BeltItemDisplayController_R39> belt = tile->GetComponent<BeltItemDisplayController_R39>()) {
        belt->SetupBeltTileClickCallback(explain);
        belt->SetAmountText(count);
    }
    if (const Ref<RuneTileScript_R39> rune = tile->GetComponent<RuneTileScript_R39>()) {
        rune->SetupRuneTileClickCallback(explain);
        rune->SetAmountText(count);
    }
    return tile;
}

void RewardLayout::ApplyScale(SceneObject& tile, const RewardEntry& reward) const
{
    for (const RewardLayoutScale& row : scaleDatas)
        if (row.itemsType.Contains(reward.GetItemType())) tile.GetTransform().SetLocalScale({row.scale.x, row.scale.y, 1});
}

// ---- The one that fits

void RewardLayoutAuto::OnCreated()
{
    for (const Ref<RewardLayout>& layout : layouts) layout->SetActive(false);
}

Ref<RewardLayout> RewardLayoutAuto::GetLayout(int rewards)
{
    const Ref<RewardLayout> chosen = layouts.Find([rewards](const Ref<RewardLayout>& layout) { return layout->IsMatch(rewards); });
    if (!chosen) return nullptr;
    for (const Ref<RewardLayout>& layout : layouts) layout->SetActive(layout == chosen);
    return chosen;
}

void RewardLayoutAuto::Populate(const List<std::string>& rewards, const Ref<SceneObject>& prefab)
{
    if (const Ref<RewardLayout> layout = GetLayout(rewards.Count())) layout->Populate(rewards, prefab);
}
