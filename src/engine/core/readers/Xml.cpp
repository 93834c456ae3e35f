#include "engine/core/readers/Xml.h"

#include "engine/core/Errors.h"

#include <pugixml.hpp>

namespace {

XmlElement Convert(const pugi::xml_node& node, int depth)
{
    if (depth == 256) throw FormatError("XML that is nested too deeply");
    XmlElement element{.name = node.name()};
    for (const pugi::xml_attribute& attribute : node.attributes()) element.attributes.emplace_back(attribute.name(), attribute.value());
    for (const pugi::xml_node& child : node.children()) {
        if (child.type() == pugi::node_element) element.children.push_back(Convert(child, depth + 1));
        else element.text += child.value();
    }
    return element;
}

}

std::string_view XmlElement::Attribute(std::string_view attribute) const
{
    for (const auto& [key, value] : attributes) {
        if (key == attribute) return value;
    }
    return {};
}

const XmlElement* XmlElement::Child(std::string_view child) const
{
    for (const XmlElement& element : children) {
        if (element.name == child) return &element;
    }
    return nullptr;
}

XmlElement ParseXml(std::string_view text)
{
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result || !document.document_element())
        throw FormatError("unreadable XML at byte " + std::to_string(result.offset) + ": " + result.description());
    return Convert(document.document_element(), 0);
}
