#include "ui/tweens/TweenAlpha.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "ui/tweens/UIAlphaExtension.h"

DESCRIBE(TweenAlpha) { FIELDS(from, to) }

void TweenAlpha::Cache()
{
    mCached = true;
    SceneObject& object = TargetObject();
    mGroup = object.GetComponent<CanvasGroup>();
    mText = object.GetComponent<Text>();
    mImage = object.GetComponent<Image>();
    mRawImage = object.GetComponent<RawImage>();
    if (!mGroup && !mText && !mImage && !mRawImage) mGroup = &object.AddComponent<CanvasGroup>();
}

float TweenAlpha::GetValue()
{
    if (!mCached) Cache();
    if (mGroup) return mGroup->GetAlpha();
    if (mText) return mText->GetColor().a;
    if (mImage) return mImage->GetColor().a;
    return mRawImage ? mRawImage->GetColor().a : 0;
}

void TweenAlpha::SetValue(const float& alpha)
{
    if (!mCached) Cache();
    if (mGroup) {
        UIAlphaExtension::SetAlpha(*mGroup, alpha);
        if (!mRawImage) return;
    }
    if (mText) UIAlphaExtension::SetAlpha(*mText, alpha);
    else if (mImage) UIAlphaExtension::SetAlpha(*mImage, alpha);
    else if (mRawImage) UIAlphaExtension::SetAlpha(*mRawImage, alpha);
}
