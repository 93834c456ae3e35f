#pragma once
#include "engine/ui/Text.h"

enum class LanguageCode : int;

// The label of every screen. When it starts it translates its text; it fits its size to its rectangle whenever either
// changes. Components beside it, the markers below, switch that on and off. Texts set later are translated by who sets them.
class ZQXText : public Text {
    COMPONENT(ZQXText, Text)
public:
    static constexpr int MIN_FONTSIZE = 14;
    static constexpr std::string_view AKAGI_SEMIBOLD_NAME = "Akagi_SemiBold-Unicode";
    static constexpr std::string_view LAUREL_NAME = "laurel-htf-welterweight-Unicode";
    static constexpr std::string_view AKAGI_FATITALIC_NAME = "Positype - AkagiPro-FatItalic-Unicode";
    // What takes their place in Japanese and Korean; none in other languages.
    static Ptr<Font> FONT_AKAGI_SEMIBOLD, FONT_LAUREL, FONT_AKAGI_FATITALIC;
    static LanguageCode currentLang; // for which they were last prepared

    void OverrideInitialFontSize(int newInitialFontSize);
    void UpdateLockVar();                    // after a ZQXTextLockSize was switched on or off; without one the label is locked
    float CalculateLongestWordWidth() const; // an estimate
    void AdjustForDescriptionType();

    int mOriginalFontSize = 0; // as designed; fitting starts from it
    Ref<ZQXText> mText;
    Ref<RectTransform> mRectTransform;
    bool Lock = false;
    bool Caps = false;
    bool BreakCheck = false; // no word is broken across lines
    bool NotLocalize = false;
    int OverrideMinSize = -1; // -1: MIN_FONTSIZE
    bool forceRecalc = false;

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void AdjustSize();
    void AdjustHeight();
    bool DoesLongestWordFit(int fontSize) const;
    int GetMinimumSize() const { return OverrideMinSize == -1 ? MIN_FONTSIZE : OverrideMinSize; }

    std::string mPrevText;
    float mPrevRectWidth = 0, mCurrentRectWidth = 0;
    float m_fittedHeight = 0; // of the rectangle
};

// Markers, read when the label starts.
class ZQXTextAllCaps : public Component {
    COMPONENT(ZQXTextAllCaps, Component)
};
class ZQXTextBreakCheck : public Component {
    COMPONENT(ZQXTextBreakCheck, Component)
};
class ZQXTextNotLocalize : public Component {
    COMPONENT(ZQXTextNotLocalize, Component)
};
class ZQXTextLockSize : public Component {
    COMPONENT(ZQXTextLockSize, Component)
};
class ZQXTextLockFont : public Component {
    COMPONENT(ZQXTextLockFont, Component)
};
class ZQXTextOverrideMinimumSize : public Component {
    COMPONENT(ZQXTextOverrideMinimumSize, Component)
public:
    int newMinimumSize = 8;
};
