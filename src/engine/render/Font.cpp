#include "engine/render/Font.h"

#include "engine/core/Map.h"
#include "engine/render/Face.h"

static constexpr FontLook kBody = {
    "lato/Lato-Semibold.ttf", "lato/Lato-Black.ttf", "lato/Lato-SemiboldItalic.ttf", "lato/Lato-BlackItalic.ttf"};
static constexpr FontLook kHeadline = {"roboto/unhinted/RobotoCondensed-Bold.ttf", "roboto/unhinted/RobotoCondensed-Bold.ttf",
    "roboto/unhinted/RobotoCondensed-BoldItalic.ttf", "roboto/unhinted/RobotoCondensed-BoldItalic.ttf"};
static constexpr FontLook kAccent = {
    "lato/Lato-BlackItalic.ttf", "lato/Lato-BlackItalic.ttf", "lato/Lato-BlackItalic.ttf", "lato/Lato-BlackItalic.ttf"};

static constexpr struct {
    std::string_view name;
    const FontLook& look;
} kFonts[] = {
    {"Default", kBody},
    {"Headline", kHeadline},
    {"Accent", kAccent},
    {"Akagi_SemiBold-Unicode", kBody},
    {"laurel-htf-welterweight-Unicode", kHeadline},
    {"Positype - AkagiPro-FatItalic-Unicode", kAccent},
};

const Ptr<Font>& Font::Default()
{
    static const Ptr<Font> font = Find("Default");
    return font;
}

Ptr<Font> Font::Find(std::string_view name)
{
    static Map<std::string, Ptr<Font>> found;
    if (const Ptr<Font>* known = found.Find(name)) return *known;
    std::string_view base = name;
    if (base.ends_with("_JA") || base.ends_with("_KO")) base.remove_suffix(3);
    for (const auto& font : kFonts) {
        if (font.name != base) continue;
        auto made = New<Font>(std::string(name), font.look);
        found.Set(std::string(name), made);
        return made;
    }
    return nullptr;
}

float Font::GetAscent() const { return FaceFor(m_look, false, false, 'x').GetAscent(); }

float Font::GetLineHeight() const
{
    const Face& face = FaceFor(m_look, false, false, 'x');
    return face.GetAscent() + face.GetDescent();
}
