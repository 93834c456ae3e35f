#include "ui/text/ZQXTextOverrideTextColor.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "ui/text/ZQXText.h"

DESCRIBE(ZQXTextOverrideTextColor)
{
    FIELDS(color)
    OPTIONAL_FIELDS(text)
}

// The length of the tag "<color=red>" or "<color=@short>" with which the text begins; 0 when it begins with none.
static size_t OpeningTagLength(std::string_view text)
{
    constexpr std::string_view kOpening = "<color=";
    if (!text.starts_with(kOpening)) return 0;
    size_t end = kOpening.size();
    while (
        end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || std::string_view("#@-").find(text[end]) != text.npos))
        ++end;
    const bool hasValue = end > kOpening.size();
    return hasValue && text.substr(end).starts_with('>') ? end + 1 : 0;
}

static std::string WithoutColorTags(const std::string& text)
{
    const std::string withoutClosingTags = ReplaceAll(text, "</color>", "");
    std::string plain;
    for (std::string_view rest = withoutClosingTags; !rest.empty();) {
        const size_t tag = OpeningTagLength(rest);
        if (tag == 0) plain += rest.front();
        rest.remove_prefix(std::max<size_t>(tag, 1));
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
