#include "ui/text/ZQXText.h"

#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Font.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(ZQXText) {}
DESCRIBE(ZQXTextAllCaps) {}
DESCRIBE(ZQXTextBreakCheck) {}
DESCRIBE(ZQXTextNotLocalize) {}
DESCRIBE(ZQXTextLockSize) {}
DESCRIBE(ZQXTextLockFont) {}
DESCRIBE(ZQXTextOverrideMinimumSize) { FIELDS(newMinimumSize) }

Ptr<Font> ZQXText::FONT_AKAGI_SEMIBOLD, ZQXText::FONT_LAUREL, ZQXText::FONT_AKAGI_FATITALIC;
LanguageCode ZQXText::currentLang = LanguageCode::EN;

static constexpr struct {
    std::string_view name;
    Ptr<Font>& substitute;
} kFonts[] = {
    {ZQXText::AKAGI_SEMIBOLD_NAME, ZQXText::FONT_AKAGI_SEMIBOLD},
    {ZQXText::LAUREL_NAME, ZQXText::FONT_LAUREL},
    {ZQXText::AKAGI_FATITALIC_NAME, ZQXText::FONT_AKAGI_FATITALIC},
};

// Once for each change of the language, in the first label that starts after it.
static void LoadSubstitutes(LanguageCode language)
{
    ZQXText::currentLang = language;
    const bool isJapanese = language == LanguageCode::JA;
    const bool hasSubstitutes = isJapanese || language == LanguageCode::KO;
    const char* suffix = isJapanese ? "_JA" : "_KO";
    for (const auto& font : kFonts) font.substitute = hasSubstitutes ? Font::Find(std::string(font.name) + suffix) : nullptr;
}

void ZQXText::OnFirstFrame()
{
    NotLocalize = bool(GetComponent<ZQXTextNotLocalize>());
    if (!NotLocalize) SetText(ZQXLocalization::Get(GetText()));
    Caps = bool(GetComponent<ZQXTextAllCaps>());
    if (Caps) SetText(ToUpper(GetText()));
    Lock = bool(GetComponent<ZQXTextLockSize>());
    BreakCheck = bool(GetComponent<ZQXTextBreakCheck>());
    if (Ref<ZQXTextOverrideMinimumSize> minimum = GetComponent<ZQXTextOverrideMinimumSize>()) OverrideMinSize = minimum->newMinimumSize;
    mText = this;
    mOriginalFontSize = GetFontSize();
    mRectTransform = &GetRectTransform();
    if (!Lock) AdjustSize();

    LanguageCode language = Language::CurrentLanguage();
    if (currentLang != language) LoadSubstitutes(language);
    if (GetComponent<ZQXTextLockFont>() || !GetFont()) return;
    for (const auto& font : kFonts) {
        if (!font.substitute || GetFont()->GetName() != font.name) continue;
        SetFont(font.substitute);
        break;
    }
}

void ZQXText::OnFrame()
{
    const Vector2 room = GetRectTransform().GetSize();
    mCurrentRectWidth = room.x;
    // A row may get its height after its text, which would stay tiny.
    const bool hasRoomNow = room.y > m_fittedHeight && GetFontSize() < mOriginalFontSize;
    if (GetText() == mPrevText && mCurrentRectWidth == mPrevRectWidth && !forceRecalc && !hasRoomNow) return;
    if (Caps) SetText(ToUpper(GetText()));
    m_fittedHeight = room.y;
    AdjustSize();
    mPrevText = GetText();
    mPrevRectWidth = mCurrentRectWidth;
    forceRecalc = false;
}

void ZQXText::OverrideInitialFontSize(int newInitialFontSize)
{
    mOriginalFontSize = newInitialFontSize;
    SetFontSize(newInitialFontSize);
    forceRecalc = true;
}

void ZQXText::UpdateLockVar()
{
    Ref<ZQXTextLockSize> marker = GetComponent<ZQXTextLockSize>();
    Lock = !marker || marker->IsComponentEnabled();
}

void ZQXText::AdjustForDescriptionType()
{
    SetFontSize(mOriginalFontSize);
    AdjustHeight();
}

void ZQXText::AdjustSize()
{
    if (Lock && !BreakCheck) return;
    if (GetHorizontalOverflow() == HorizontalOverflow::Wrap) {
        SetFontSize(mOriginalFontSize);
        AdjustHeight();
    } else if (!Lock) {
        float width = GetRectTransform().GetSize().x, preferred = GetPreferredWidth(GetText(), mOriginalFontSize);
        float ratio = preferred > 0 ? std::clamp(width / preferred, 0.0f, 1.0f) : 1;
        SetFontSize(std::max(int(ratio * float(mOriginalFontSize)), GetMinimumSize()));
    }
}

void ZQXText::AdjustHeight()
{
    Vector2 room = GetRectTransform().GetSize();
    int size = GetFontSize(), minimum = GetMinimumSize();
    auto isTooHigh = [&] { return GetPreferredHeight(GetText(), size, room.x) > room.y; };
    if (!BreakCheck) {
        while (size > minimum && isTooHigh()) --size;
    } else if (Lock) {
        while (size > 1 && !DoesLongestWordFit(size)) --size;
    } else {
        while (size > minimum && (isTooHigh() || !DoesLongestWordFit(size))) --size;
    }
    SetFontSize(size);
}

static std::string LongestWord(const std::string& text)
{
    std::string longest;
    int length = 0;
    for (const std::string& word : Split(text, ' ')) {
        if (TextLength(word) <= length) continue;
        length = TextLength(word);
        longest = word;
    }
    return longest;
}

bool ZQXText::DoesLongestWordFit(int fontSize) const
{
    float width = GetRectTransform().GetSize().x;
    return width <= 0 || GetPreferredWidth(LongestWord(GetText()), fontSize) <= width;
}

float ZQXText::CalculateLongestWordWidth() const
{
    int length = TextLength(GetText());
    return length == 0 ? 0 : GetPreferredWidth() / float(length) * 1.2f * float(TextLength(LongestWord(GetText())));
}
