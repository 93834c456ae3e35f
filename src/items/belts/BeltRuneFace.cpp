#include "items/belts/BeltRuneFace.h"

#include "engine/core/Math.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"

// Whether there is a tile afterwards.
template <class T>
static bool MakeOnce(Ref<T>& tile, const Ref<T>& prefab, const Ref<SceneObject>& parent)
{
    if (!tile && prefab) tile = Instantiate(&prefab->GetObject(), parent)->template GetComponent<T>();
    return bool(tile);
}

static void PopulateRuneTile(RuneTileScript_R39& tile, const InventoryItem& item, const Callback<>& onClick)
{
    if (item.RuneData) tile.Populate(item.RuneData, onClick);
    else if (item.BuffRuneGenerator) tile.PopulateGenerator(item.BuffRuneGenerator, onClick);
    else tile.Populate(item.SkillRuneGenerator, onClick);
}

static void PopulateBeltTile(BeltItemDisplayController_R39& tile, const InventoryItem& item, const Callback<>& onClick)
{
    if (item.BeltData) tile.Populate(item.BeltData, onClick);
    else tile.PopulateGenerator(item.BeltGenerator, onClick);
}

void BeltRuneFace::Show(const Ptr<RewardEntry>& reward) const
{
    if (!baseContainer || !reward || !reward->ItemRewarded) return;
    const InventoryItem& item = *reward->ItemRewarded;
    const bool isRune = item.BuffRuneGenerator || item.RuneData || item.SkillRuneGenerator;
    const bool isBelt = !isRune && (item.BeltGenerator || item.BeltData);
    Switch(baseContainer, !isRune && !isBelt);
    Switch(r39Container, isRune || isBelt);

    const Callback<> onClick = [reward] { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(reward); };
    if (isRune && MakeOnce(runeTile, runePrefab, r39Container)) PopulateRuneTile(*runeTile, item, onClick);
    if (isBelt && MakeOnce(beltTile, beltPrefab, r39Container)) {
        beltTile->GetTransform().SetLocalScale({beltScale, beltScale, 1});
        PopulateBeltTile(*beltTile, item, onClick);
    }
    Switch(runeTile, isRune);
    Switch(beltTile, isBelt);
}
