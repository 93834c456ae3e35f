#include "ui/ZQXTextOverrideTextColor.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "ui/ZQXText.h"

DESCRIBE(ZQXTextOverrideTextColor)
{
    FIELDS(color)
    FIELD(text).Optional();
}

static std::string WithoutColorTags(const std::string& text)
{
    constexpr std::string_view kOpening = "<color=";
    std::string plain, rest = ReplaceAll(text, "</color>", "");
    for (size_t at = 0; at < rest.size();) {
        size_t end = at;
        if (rest.compare(at, kOpening.size(), kOpening) == 0) {
            end += kOpening.size();
            while (end < rest.size() && (std::isalnum(static_cast<unsigned char>(rest[end])) || rest[end] == '#')) ++end;
            bool isTag = end > at + kOpening.size() && end < rest.size() && rest[end] == '>';
            end = isTag ? end + 1 : at;
        }
        if (end == at) plain += rest[at++];
        else at = end;
    }
    return plain;
}

void ZQXTextOverrideTextColor::OnAfterAnimation()
{
    if (isOverrided) return;
    if (!text) text = GetComponent<ZQXText>();
    if (!text) return;
    text->SetText(WithoutColorTags(ZQXLocalization::Get(text->GetText())));
    text->SetColor(color);
    isOverrided = true;
}
