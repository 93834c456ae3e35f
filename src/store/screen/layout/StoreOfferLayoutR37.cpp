#include "store/screen/layout/StoreOfferLayoutR37.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreOfferLayoutR37)
{
    FIELDS(layoutType, listItemBonus)
    OPTIONAL_FIELDS(textBonus, starRarity)
}

bool StoreOfferLayoutR37::Fits(const OfferDisplayData& display) const
{
    return layoutType == display.DisplayType && NumItem() == display.Items.Count();
}

void StoreOfferLayoutR37::Populate(const OfferDisplayData& display, int rewards)
{
    Write(textBonus, ZQXLocalization::Get(display.OfferDescriptionText));
    const int more = std::max(0, rewards - NumItem() + 1); // what the last picture stands for
    for (int i = 0; i < NumItem(); ++i) listItemBonus[size_t(i)]->Populate(display.Items[size_t(i)], more, starRarity);
}

void StoreOfferLayoutR37::SetMaterial(const Ptr<Material>& material)
{
    for (const Ref<ItemBonusR37>& item : listItemBonus) item->SetMaterial(material);
}
