#include "factions/headquarters/MerchStoreGrid.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/MerchStoreItemController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(MerchStoreGrid) { FIELDS(sectionTitle, sectionItemCount, section, contentParent, itemTemplate, noItemMessage, instructionText) }

void MerchStoreGrid::Populate(const FactionMerchStoreData& store, FactionMerchStoreData::Stock items)
{
    Empty(contentParent);
    Switch(noItemMessage, items.empty());
    Switch(section, !items.empty());
    Switch(instructionText, !items.empty());
    Write(sectionTitle, ZQXLocalization::Get("!!MERCHSTORE_PERSONAL_TITLE"));
    Write(sectionItemCount, Grouped(items.size()));

    // Without a tag it stands last.
    using Tag = FactionMerchStoreData::Tag;
    const auto place = [&](const FactionMerchStoreData::Item& item) {
        const Tag tag = store.TagOf(*item);
        return tag == Tag::None ? int(Tag::Deal) + 1 : int(tag);
    };
    std::ranges::stable_sort(items, {}, place);
    for (const FactionMerchStoreData::Item& item : items)
        Instantiate(itemTemplate, contentParent)->GetComponent<MerchStoreItemController>()->Populate(item);
}
