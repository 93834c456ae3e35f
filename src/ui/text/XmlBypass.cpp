#include "ui/text/XmlBypass.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

std::string XmlBypass::GetString(const XmlElement* node, std::string_view otherwise) { return std::string(node ? node->text : otherwise); }

// 0 is also the answer for an absent or unreadable number, whatever the default.
template <class T>
static T GetNumber(const XmlElement* node)
{
    T number = 0;
    if (node) TryParseNumber(node->text, number);
    return number;
}

int XmlBypass::GetInt(const XmlElement* node, int) { return GetNumber<int>(node); }
float XmlBypass::GetFloat(const XmlElement* node, float) { return GetNumber<float>(node); }

bool XmlBypass::GetBoolean(const XmlElement* node, bool otherwise)
{
    if (!node) return false;
    int number = 0;
    if (TryParseNumber(node->text, number)) return number != 0;
    std::string text = ToLower(node->text);
    if (text == "yes" || text == "true") return true;
    if (text == "no" || text == "false") return false;
    return otherwise;
}
