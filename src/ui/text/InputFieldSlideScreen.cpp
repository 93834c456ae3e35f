#include "ui/text/InputFieldSlideScreen.h"

#include "core/OptionalFields.h"
#include "engine/input/ScreenKeyboard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(InputFieldSlideScreen)
{
    FIELDS(canvas)
    OPTIONAL_FIELDS(inputFields)
}

DESCRIBE(InputFieldSlideScreenR53) { FIELDS(scrollviewChat, inputField, bottomBarStaticArt, buttonJumpback, buttonJump) }

DESCRIBE(InputFieldSlideScreenR23) { OPTIONAL_FIELDS(hidden, buttonJump) }

void InputFieldSlideScreen::OnAfterAnimation()
{
    if (!ScreenKeyboard::IsSupported()) return;
    Ref<InputField> field = ScreenKeyboard::IsVisible() ? FindFocusedField() : nullptr;
    if (bool(field) != _IsSliding) {
        _IsSliding = bool(field);
        if (_IsSliding) OnKeyboardShown();
        else OnKeyboardGone();
    }
    if (!field || !canvas) return;
    const SceneObject& object = field->GetObject();
    float overlap = float(ScreenKeyboard::GetHeight()) - ToScreenPoint(object, object.GetRectTransform().GetLocalCorners().bottomLeft).y;
    if (overlap > 0) Lift(overlap / canvas->GetScaleFactor());
}

Ref<InputField> InputFieldSlideScreen::FindFocusedField() const
{
    return inputFields.Find([](const Ref<InputField>& field) { return field && field->IsFocused(); });
}

void InputFieldSlideScreen::OnKeyboardShown() { slideScreenAnchoredPosition = GetObject().GetRectTransform().GetAnchoredPosition(); }
void InputFieldSlideScreen::OnKeyboardGone() { GetObject().GetRectTransform().SetAnchoredPosition(slideScreenAnchoredPosition); }

static void MoveUp(RectTransform& rect, float way) { rect.SetAnchoredPosition(rect.GetAnchoredPosition() + Vector2{0, way}); }
static void Grow(RectTransform& rect, float height) { rect.SetSizeDelta(rect.GetSizeDelta() + Vector2{0, height}); }

void InputFieldSlideScreen::Lift(float height) { MoveUp(GetObject().GetRectTransform(), height); }

static constexpr float kGap = 10, kOffScreen = 9999;

void InputFieldSlideScreenR53::OnFirstFrame()
{
    scrollviewSizeOrigin = scrollviewChat->GetSizeDelta();
    scrollviewAnchoredPos = scrollviewChat->GetAnchoredPosition();
    inputFieldheight = inputField->GetObject().GetParent()->GetRectTransform().GetSize().y;
    bottomBarStaticArtHeight = bottomBarStaticArt->GetRectTransform().GetSize().y;
}

Ref<InputField> InputFieldSlideScreenR53::FindFocusedField() const { return inputField && inputField->IsFocused() ? inputField : nullptr; }

void InputFieldSlideScreenR53::OnKeyboardShown()
{
    InputFieldSlideScreen::OnKeyboardShown();
    scrollviewChat->SetAnchoredPosition({scrollviewChat->GetAnchoredPosition().x, inputFieldheight + kGap});
    Grow(*scrollviewChat, bottomBarStaticArtHeight);
    MoveUp(*buttonJumpback, inputFieldheight + kGap - bottomBarStaticArtHeight);
    MoveUp(*buttonJump, kOffScreen);
    bottomBarStaticArt->SetActive(false);
}

void InputFieldSlideScreenR53::OnKeyboardGone()
{
    InputFieldSlideScreen::OnKeyboardGone();
    scrollviewChat->SetAnchoredPosition(scrollviewAnchoredPos);
    scrollviewChat->SetSizeDelta(scrollviewSizeOrigin);
    MoveUp(*buttonJumpback, bottomBarStaticArtHeight - inputFieldheight - kGap);
    MoveUp(*buttonJump, -kOffScreen);
    bottomBarStaticArt->SetActive(true);
}

void InputFieldSlideScreenR53::Lift(float height)
{
    InputFieldSlideScreen::Lift(height);
    Grow(*scrollviewChat, -height);
}

void InputFieldSlideScreenR23::OnKeyboardShown()
{
    for (const Ref<SceneObject>& object : hidden) object->SetActive(false);
    for (const Ref<RectTransform>& button : buttonJump) MoveUp(*button, kOffScreen);
}

void InputFieldSlideScreenR23::OnKeyboardGone()
{
    for (const Ref<SceneObject>& object : hidden) object->SetActive(true);
    for (const Ref<RectTransform>& button : buttonJump) MoveUp(*button, -kOffScreen);
    Lift(-m_lift);
}

void InputFieldSlideScreenR23::Lift(float height)
{
    RectTransform& rect = GetObject().GetRectTransform();
    rect.SetOffsetMin(rect.GetOffsetMin() + Vector2{0, height});
    m_lift += height;
}
