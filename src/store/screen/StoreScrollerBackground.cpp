#include "store/screen/StoreScrollerBackground.h"

#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "store/screen/StoreMain.h"

DESCRIBE(StoreScrollerBackground)
{
    FIELDS(mRectParent, mBackgroundImg)
    OPTIONAL_FIELDS(mDotImg)
}

void StoreScrollerBackground::Populate(float start, float end, OfferSectionData::SectionColor color)
{
    mRectParent->SetHeight(end - start);
    mRectParent->SetAnchoredPosition({0, -start});
    if (mDotImg) mDotImg->SetHeight((end - start) / std::max(mDotImg->GetLocalScale().x, 0.01f));
    if (StoreMain::HasInstance()) StoreMain::Instance()->SetOfferSectionSprite(color, mBackgroundImg, /*isHeader=*/false);
}
