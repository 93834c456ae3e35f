#include "ui/tweens/TweenColor.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(TweenColor) { FIELDS(from, to) }

void TweenColor::Cache()
{
    mCached = true;
    mText = TargetObject().GetComponent<Text>();
    mImage = TargetObject().GetComponent<Image>();
}

Color TweenColor::GetValue()
{
    if (!mCached) Cache();
    if (mText) return mText->GetColor();
    return mImage ? mImage->GetColor() : Color(0, 0, 0);
}

void TweenColor::SetValue(const Color& color)
{
    if (!mCached) Cache();
    if (mText) mText->SetColor(color);
    if (mImage) mImage->SetColor(color);
}
