#pragma once
#include "engine/core/readers/Xml.h"

// Reads typed values out of XML. An absent element answers the default, or counts as "0" where a number is asked for.
class XmlBypass {
public:
    static std::string GetString(const XmlElement* node, std::string_view otherwise);
    static int GetInt(const XmlElement* node, int otherwise);
    static float GetFloat(const XmlElement* node, float otherwise = 0);
    static bool GetBoolean(const XmlElement* node, bool otherwise); // numbers, "yes", "no", "true" and "false"
    static XmlElement ParseString(std::string_view text) { return ParseXml(text); }
};
