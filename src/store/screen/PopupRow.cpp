#include "store/screen/PopupRow.h"

#include "engine/scene/Instantiate.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowBanner.h"
#include "store/screen/StoreRowCombo.h"
#include "ui/stack/UITemplates.h"

Ref<SceneObject> PopupRow::Add(
    const Ref<SceneObject>& parent, const Ptr<StoreRowData>& row, const StoreOfferCallback& process, const Options& options)
{
    // A small offer that has no neighbour fills the row, and has room for all that it holds.
    const CombinationType kind = row->offerInfo->CombinType;
    const bool isAlone = row->offersInfoForFakeCombo.empty() && (kind == CombinationType::Single2 || kind == CombinationType::Single3);
    const Ref<SceneObject> rowTemplate =
        UITemplates::GetPrefab(isAlone ? "frontEnd_store_v2_row_banner" : row->offerInfo->GetStoreTileTemplateName());
    if (!rowTemplate) return nullptr;
    const Ref<SceneObject> object = Instantiate(rowTemplate, parent);
    const auto hideWhatIsUnwanted = [&](auto& widget) {
        if (options.hidesTimer) widget.HideTimer();
        if (options.hidesLimitCount) widget.HideLimitCount();
    };
    if (const Ref<StoreRowCombo> combo = object->GetComponentBelow<StoreRowCombo>(Inactive::Include)) {
        combo->Populate(row, process, {.isFromStore = false});
        combo->SetSmallSize(options.scale);
        hideWhatIsUnwanted(*combo);
    } else {
        const Ref<StoreOfferTileR37> tile = object->GetComponentBelow<StoreOfferTileR37>(Inactive::Include);
        tile->Populate(row, process, {.isFromStore = false});
        object->GetComponentBelow<StoreRowBanner>(Inactive::Include)->SetSmallSize(options.scale);
        hideWhatIsUnwanted(*tile);
    }
    return object;
}
