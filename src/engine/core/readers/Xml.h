#pragma once
#include "engine/core/List.h"

#include <string>
#include <string_view>

// An element of an XML document. Entities that point outside the document are never followed.
struct XmlElement {
    std::string name;
    List<std::pair<std::string, std::string>> attributes;
    std::string text; // its own, without that of its children
    List<XmlElement> children;

    // Empty when there is none.
    std::string_view Attribute(std::string_view attribute) const;
    const XmlElement* Child(std::string_view child) const;
};

// The root element. Throws FormatError for what is no well-formed document, or nested deeper than 256 elements.
XmlElement ParseXml(std::string_view text);
