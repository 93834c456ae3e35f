#include "ui/tweens/TweenLayoutElementPreferredSize.h"

#include "engine/ui/LayoutElement.h"

DESCRIBE(TweenLayoutElementPreferredSize) { FIELDS(useWidth, useHeight, fromWidth, fromHeight, toWidth, toHeight) }

void TweenLayoutElementPreferredSize::Cache()
{
    mCached = true;
    mElement = TargetObject().GetComponent<LayoutElement>();
}

Vector2 TweenLayoutElementPreferredSize::GetSize()
{
    if (!mCached) Cache();
    return mElement ? Vector2{mElement->GetPreferredWidth(), mElement->GetPreferredHeight()} : Vector2();
}

void TweenLayoutElementPreferredSize::SetSize(float width, float height)
{
    if (!mCached) Cache();
    if (mElement && useWidth) mElement->SetPreferredWidth(width);
    if (mElement && useHeight) mElement->SetPreferredHeight(height);
}

void TweenLayoutElementPreferredSize::SetStartToCurrentValue()
{
    if (useWidth) fromWidth = GetSize().x;
    if (useHeight) fromHeight = GetSize().y;
}

void TweenLayoutElementPreferredSize::SetEndToCurrentValue()
{
    if (useWidth) toWidth = GetSize().x;
    if (useHeight) toHeight = GetSize().y;
}

void TweenLayoutElementPreferredSize::StoreInitialValue()
{
    mRestoreWidth = GetSize().x;
    mRestoreHeight = GetSize().y;
    mRestoreValueSet = true;
}

void TweenLayoutElementPreferredSize::RestorePrevious()
{
    if (!mRestoreValueSet) StoreInitialValue();
    SetSize(mRestoreWidth, mRestoreHeight);
}

void TweenLayoutElementPreferredSize::OnUpdate(float factor, bool)
{
    SetSize(Lerp(fromWidth, toWidth, factor), Lerp(fromHeight, toHeight, factor));
}
