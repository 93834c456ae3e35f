#include "store/screen/StoreScrollerBackground.h"

#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "store/screen/StoreMain.h"

DESCRIBE(StoreScrollerBackground) { FIELDS(mRectParent, mBackgroundImg) }

void StoreScrollerBackground::Populate(float start, float end, OfferSectionData::SectionColor color)
{
    mRectParent->SetHeight(end - start);
    mRectParent->SetAnchoredPosition({0, -start});
    if (StoreMain::HasInstance()) StoreMain::Instance()->SetOfferSectionSprite(color, mBackgroundImg, /*isHeader=*/false);
}
