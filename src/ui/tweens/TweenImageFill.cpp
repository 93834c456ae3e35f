#include "ui/tweens/TweenImageFill.h"

#include "engine/ui/Image.h"

DESCRIBE(TweenImageFill) { FIELDS(from, to) }

void TweenImageFill::Cache()
{
    mCached = true;
    mImage = TargetObject().GetComponent<Image>();
}

float TweenImageFill::GetValue()
{
    if (!mCached) Cache();
    return mImage ? mImage->GetFillAmount() : 0;
}

void TweenImageFill::SetValue(const float& amount)
{
    if (!mCached) Cache();
    if (mImage) mImage->SetFillAmount(amount);
}
