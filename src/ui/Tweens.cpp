#include "ui/Tweens.h"

#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(TweenAlpha) { FIELDS(from, to) }
DESCRIBE(TweenColor) { FIELDS(from, to) }
DESCRIBE(TweenWidth) { FIELDS(from, to) }
DESCRIBE(TweenHeight) { FIELDS(from, to) }
DESCRIBE(TweenPosition) { FIELDS(from, to) }
DESCRIBE(TweenRotation) { FIELDS(from, to) }
DESCRIBE(TweenScale) { FIELDS(from, to) }
DESCRIBE(TweenImageFill) { FIELDS(from, to) }
DESCRIBE(TweenTransform) { FIELDS(from, to) }
DESCRIBE(TweenLayoutElementPreferredSize) { FIELDS(useWidth, useHeight, fromWidth, fromHeight, toWidth, toHeight) }
DESCRIBE(TweenActive) { FIELDS(activeTarget) }
DESCRIBE(TweenEvent) { FIELDS(callback) }

// ---- Pictures and texts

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
        mGroup->SetAlpha(alpha);
        if (!mRawImage) return;
    }
    if (mText) mText->SetAlpha(alpha);
    else if (mImage) mImage->SetAlpha(alpha);
    else if (mRawImage) mRawImage->SetAlpha(alpha);
}

void TweenColor::Cache()
{
    mCached = true;
    mText = TargetObject().GetComponent<Text>();
    mImage = TargetObject().GetComponent<Image>();
}

Color TweenColor::GetValue()
{
    if (!mCached) Cache();
    return mText ? mText->GetColor() : mImage ? mImage->GetColor() : Color(0, 0, 0);
}

void TweenColor::SetValue(const Color& color)
{
    if (!mCached) Cache();
    if (mText) mText->SetColor(color);
    if (mImage) mImage->SetColor(color);
}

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

// ---- Places and sizes

static RectTransform* RectOf(const SceneObject& object) { return object.HasRectTransform() ? &object.GetRectTransform() : nullptr; }

float TweenWidth::GetValue()
{
    RectTransform* rect = RectOf(TargetObject());
    return rect ? rect->GetSize().x : 0;
}
void TweenWidth::SetValue(const float& width)
{
    if (RectTransform* rect = RectOf(TargetObject())) rect->SetWidth(width);
}

float TweenHeight::GetValue()
{
    RectTransform* rect = RectOf(TargetObject());
    return rect ? rect->GetSize().y : 0;
}
void TweenHeight::SetValue(const float& height)
{
    if (RectTransform* rect = RectOf(TargetObject())) rect->SetHeight(height);
}

Vector3 TweenPosition::GetValue()
{
    RectTransform* rect = RectOf(TargetObject());
    if (!rect) return {};
    const Vector2 position = rect->GetAnchoredPosition();
    return {position.x, position.y, rect->GetLocalPosition().z};
}
void TweenPosition::SetValue(const Vector3& position)
{
    RectTransform* rect = RectOf(TargetObject());
    if (!rect) return;
    rect->SetAnchoredPosition(position);
    if (const Vector3 local = rect->GetLocalPosition(); local.z != position.z) rect->SetLocalPosition({local.x, local.y, position.z});
}

Vector3 TweenRotation::GetValue() { return TargetObject().GetTransform().GetLocalEulerAngles(); }
void TweenRotation::SetValue(const Vector3& degrees) { TargetObject().GetTransform().SetLocalEulerAngles(degrees); }
Vector3 TweenScale::GetValue() { return TargetObject().GetTransform().GetLocalScale(); }
void TweenScale::SetValue(const Vector3& scale) { TargetObject().GetTransform().SetLocalScale(scale); }

TweenTransform& TweenTransform::Begin(const Ref<SceneObject>& object, float duration, const Ref<Transform>& from, const Ref<Transform>& to)
{
    TweenTransform& tween = UITweener::Begin<TweenTransform>(object, duration);
    tween.from = from;
    tween.to = to;
    if (duration <= 0) tween.Sample(1, true); // now that it knows where to
    return tween;
}

void TweenTransform::OnUpdate(float factor, bool)
{
    if (!to) return;
    Transform& place = TargetObject().GetTransform();
    if (!mCached) {
        mCached = true;
        mPosition = place.GetPosition();
        mRotation = place.GetRotation();
        mScale = place.GetLocalScale();
    }
    const Vector3 position = from ? from->GetPosition() : mPosition, scale = from ? from->GetLocalScale() : mScale;
    place.SetPosition(position * (1 - factor) + to->GetPosition() * factor);
    place.SetLocalScale(scale * (1 - factor) + to->GetLocalScale() * factor);
    place.SetRotation(Slerp(from ? from->GetRotation() : mRotation, to->GetRotation(), factor));
}

// ---- Layout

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

// ---- Switches and calls

TweenActive& TweenActive::Begin(const Ref<SceneObject>& object, float duration) { return UITweener::Begin<TweenActive>(object, duration); }

void TweenActive::OnUpdate(float, bool)
{
    if (HasStarted()) TargetObject().SetActive(activeTarget);
}

void TweenEvent::OnCreated()
{
    if (!target) target = GetComponentAbove<RectTransform>(Inactive::Include);
}

void TweenEvent::OnFirstFrame()
{
    mEventStarted = true;
    OnEnabled();
}

void TweenEvent::OnEnabled()
{
    if (mEventStarted && !mRoutine) mRoutine = StartRoutine(Fire());
}

Routine TweenEvent::Fire()
{
    const double start = Now();
    // Compared with the time of the frame before, as the delays in the templates expect.
    double elapsed = 0;
    while (elapsed < delay) {
        elapsed = Now() - start;
        co_await NextFrame();
    }
    RunAll(callback);
    CallEvents();
    mRoutine = nullptr;
    SetComponentEnabled(false);
}

void TweenEvent::UpdateStartTime(float smallestTimeDelay, float newDelayTime)
{
    delayTimeBackup = delay;
    delay += newDelayTime - smallestTimeDelay;
}

void TweenEvent::OnDisabled()
{
    if (mRoutine) mRoutine.Stop();
    mRoutine = nullptr;
    if (delayTimeBackup != 0) delay = std::exchange(delayTimeBackup, 0.0f);
}
