#include "ui/lists/ScrollTextObject.h"

#include "core/Language.h"
#include "core/OptionalFields.h"
#include "engine/core/Text.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/ZQXText.h"

DESCRIBE(ScrollTextObject)
{
    FIELDS(objTarget, maxCharacter)
    OPTIONAL_FIELDS(MarqueeSpeedPixelPerSec, isAnchorRight, objText)
}

void ScrollTextObject::OnCreated()
{
    if (!objText) objText = GetComponent<ZQXText>();
}

void ScrollTextObject::OnFirstFrame()
{
    if (!objTarget) return;
    Ref<SceneObject> parent = objTarget->GetParent();
    mask = parent ? parent->GetComponent<RectTransform>() : nullptr;
    startLocalPos = objTarget->GetTransform().GetLocalPosition();
}

void ScrollTextObject::OnFrame()
{
    if (std::exchange(bResetCoRoutine, false)) StartScroll();
}

void ScrollTextObject::StartScroll() { ScrollCoRoutine = StartRoutine(Scroll()); }

bool ScrollTextObject::IsLong(const std::string& text) const
{
    return maxCharacter == -1 || (maxCharacter > 0 && TextLength(text) >= maxCharacter);
}

void ScrollTextObject::ResetText(const std::string& text)
{
    if (!objText || (!mText.empty() && mText == text)) return;
    if (ScrollCoRoutine) ScrollCoRoutine.Stop();
    m_run.Stop();
    mText = text;
    if (!IsLong(text)) {
        ReturnToStart();
        objText->SetText(text);
        return;
    }
    if (GetObject().IsActive() && objTarget && mask) StartScroll();
    else bResetCoRoutine = true;
}

void ScrollTextObject::ResumeScrollText()
{
    start_x = 0;
    std::string text = std::exchange(mText, {}); // or it would count as shown already
    if (objText) ResetText(text.empty() ? objText->GetText() : text);
}

void ScrollTextObject::StopScroll()
{
    if (!ScrollCoRoutine && !m_run) return;
    if (ScrollCoRoutine) ScrollCoRoutine.Stop();
    bResetCoRoutine = false;
    if (objText) objText->SetText(mText);
    m_run.Stop();
    ReturnToStart();
}

void ScrollTextObject::SetText()
{
    if (objText) ReturnToStart();
}

void ScrollTextObject::ReturnToStart()
{
    if (objTarget && mask) objTarget->GetTransform().SetLocalPosition(startLocalPos); // known from the first frame on
}

Routine ScrollTextObject::Scroll()
{
    if (!objText || !objTarget) co_return;
    objText->SetText(mText + "         " + mText);
    co_await NextFrame(); // its width is known then
    if (!objText || !objTarget) co_return;
    float width = objText->GetPreferredWidth();
    objTarget->GetTransform().SetLocalPosition(startLocalPos + Vector3(start_x, 0));
    mScrollDone = false;
    float goal = startLocalPos.x - width + (isAnchorRight && mask ? mask->GetSize().x : 0);
    m_run = Tween::LocalPosition(objTarget, {goal, startLocalPos.y, startLocalPos.z}, width / std::max(MarqueeSpeedPixelPerSec, 1.0f));
    m_run.With(Ease::Linear).OnEnd(Bind(this, &ScrollTextObject::OnCompleteScrollTextiTween));
}

// The next run comes in from beyond the right edge.
void ScrollTextObject::OnCompleteScrollTextiTween()
{
    constexpr float kGap = 30;
    Ref<RectTransform> box = GetComponentAbove<RectTransform>(Inactive::Include);
    start_x = (box ? box->GetSize().x : 0) + kGap;
    mScrollDone = true;
    bResetCoRoutine = true;
}

void ScrollTextObject::AdjustMaxCharacterBasedOnLanguage()
{
    constexpr int kWiderCharacters = 7;
    LanguageCode language = Language::CurrentLanguage();
    if (language == LanguageCode::JA || language == LanguageCode::KO) maxCharacter -= kWiderCharacters;
    if (objText && IsLong(objText->GetText())) StartScroll();
}
