#include "store/screen/StoreOfferLayoutR37.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreOfferLayoutR37::Slot) { FIELDS(picture, quantity) }
DESCRIBE(StoreOfferLayoutR37)
{
    FIELDS(layoutType, slots)
    OPTIONAL_FIELDS(textBonus)
}

bool StoreOfferLayoutR37::Fits(const OfferDisplayData& display) const
{
    return layoutType == display.DisplayType && slots.Count() == display.Items.Count();
}

void StoreOfferLayoutR37::Populate(const OfferDisplayData& display, int rewards)
{
    Write(textBonus, ZQXLocalization::Get(display.OfferDescriptionText));
    const int more = std::max(0, rewards - slots.Count() + 1); // what the last picture stands for
    for (int i = 0; i < slots.Count(); ++i) {
        const OfferDisplayData::Item& item = display.Items[size_t(i)];
        const Slot& slot = slots[size_t(i)];
        Switch(slot.picture, !item.image.empty());
        if (!item.image.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(item.image, slot.picture);
        const bool isKey = item.text.find("!!") != item.text.npos || item.text.find("$$") != item.text.npos;
        Write(slot.quantity, isKey ? Format(ZQXLocalization::Get(item.text), more) : item.text);
    }
}
