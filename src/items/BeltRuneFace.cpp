#include "items/BeltRuneFace.h"

#include "engine/core/Math.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "items/BeltRuneTiles.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"

template <class T>
static T* TileBelow(const Ref<SceneObject>& parent, const Ref<T>& prefab, Ref<T>& tile)
{
    if (!tile && prefab) tile = Instantiate(&prefab->GetObject(), parent)->template GetComponent<T>();
    return tile.get();
}

void BeltRuneFace::Show(const Ptr<RewardEntry>& reward) const
{
    if (!baseContainer || !reward || !reward->ItemRewarded) return;
    const InventoryItem& item = *reward->ItemRewarded;
    const bool isRune = item.BuffRuneGenerator || item.RuneData || item.SkillRuneGenerator,
               isBelt = !isRune && (item.BeltGenerator || item.BeltData);
    baseContainer->SetActive(!isRune && !isBelt);
    if (r39Container) r39Container->SetActive(isRune || isBelt);

    const Callback<> onClick = [reward] { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(reward); };
    if (isRune)
        if (RuneTileScript_R39* tile = TileBelow(r39Container, runePrefab, runeTile)) {
            if (item.RuneData) tile->Populate(item.RuneData, onClick);
            else if (item.BuffRuneGenerator) tile->PopulateGenerator(item.BuffRuneGenerator, onClick);
            else tile->Populate(item.SkillRuneGenerator, onClick);
        }
    if (isBelt)
        if (BeltItemDisplayController_R39* tile = TileBelow(r39Container, beltPrefab, beltTile)) {
            tile->GetTransform().SetLocalScale({beltScale, beltScale, 1});
            if (item.BeltData) tile->Populate(item.BeltData, onClick);
            else tile->PopulateGenerator(item.BeltGenerator, onClick);
        }
    Switch(runeTile, isRune);
    Switch(beltTile, isBelt);
}
