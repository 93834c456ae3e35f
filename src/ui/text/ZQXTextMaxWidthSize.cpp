#include "ui/text/ZQXTextMaxWidthSize.h"

#include "core/OptionalFields.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/ZQXText.h"

DESCRIBE(ZQXTextMaxWidthSize)
{
    FIELDS(mMaxRectSize, mOriginFontSize, mPosXChangeOnChildActivated)
    OPTIONAL_FIELDS(mChildren)
}

void ZQXTextMaxWidthSize::TakeReferences()
{
    if (mRect) return;
    mRect = &GetObject().GetRectTransform();
    mOriginPos = mRect->GetAnchoredPosition();
    mText = GetComponent<ZQXText>();
    mLayout = GetComponent<LayoutElement>();
    mTextLock = GetComponent<ZQXTextLockSize>();
}

void ZQXTextMaxWidthSize::OnEnabled()
{
    TakeReferences();
    StartMeasuring();
}

// The routine has ended with the object; it starts anew when the object comes back.
void ZQXTextMaxWidthSize::OnDisabled()
{
    if (std::exchange(mUpdating, false)) mPrevText.clear();
}

void ZQXTextMaxWidthSize::OnTextChange(int maxSize)
{
    TakeReferences();
    if (maxSize != 0) {
        mMaxRectSize = maxSize;
        if (mLayout) mLayout->SetPreferredWidth(float(maxSize));
    }
    if (GetObject().IsActive()) StartMeasuring();
}

void ZQXTextMaxWidthSize::OnTextChangeUtil(const Ref<ZQXText>& text, int maxSize)
{
    if (Ref<ZQXTextMaxWidthSize> cap = text ? text->GetComponent<ZQXTextMaxWidthSize>() : nullptr) cap->OnTextChange(maxSize);
}

float ZQXTextMaxWidthSize::PosXChange() const
{
    bool any = mChildren.Any([](const Ref<SceneObject>& child) { return child && child->IsActive(); });
    return any ? mPosXChangeOnChildActivated : 0;
}

void ZQXTextMaxWidthSize::StartMeasuring()
{
    if (!mUpdating && mText && mLayout && mTextLock) StartRoutine(Measure());
}

Routine ZQXTextMaxWidthSize::Measure()
{
    if (mText->GetText() == mPrevText) co_return;
    mPrevText = mText->GetText();
    mUpdating = true;
    co_await NextFrame();

    mLayout->SetComponentEnabled(false);
    mTextLock->SetComponentEnabled(false);
    mText->UpdateLockVar();
    mText->SetFontSize(mOriginFontSize);
    co_await NextFrame();

    int width = int(mText->GetRectTransform().GetSize().x);
    mLayout->SetComponentEnabled(mMaxRectSize < width);
    mTextLock->SetComponentEnabled(!mLayout->IsComponentEnabled());
    mText->UpdateLockVar();
    mRect->SetAnchoredPosition({mOriginPos.x + PosXChange(), mOriginPos.y});
    Layout::Rebuild(mText->GetObject());
    mUpdating = false;
}
