#pragma once
#include "engine/core/Value.h"
#include "engine/scene/Component.h"

// The template of a class for which nobody has written one: a part for each reference that the class registers and a button
// for each of its button operations. It can be opened, shows what the class writes into it, and can be pressed.
//
// What a part looks like stands in content/Widgets/, in a file named after its class or the nearest base class that has one.
// The map "default" in that file says how it is used:
//     "title", "content", "buttons"   the paths of the objects that take the title, the parts and the buttons
//     "main"                          the path of the object on which the component sits
//     "beside"                        the component gets no object of its own, but joins the one that refers to it
//     "as"                            the class that is made in place of an abstract one
//     "strip"                         the file in which the elements of a list stand side by side
//     "none"                          references to this class stay empty
class DefaultTemplate {
public:
    // In the format of template files.
    static Value Describe(const ClassInfo& type, std::string_view name);
    // For a singleton that its scene file leaves out. It has all that it refers to, but nobody sees it.
    static Value DescribeForScene(const ClassInfo& type);
    // The class that stands at the root of a template, by its description or because the path ends with its name.
    static const ClassInfo* ClassFor(std::string_view path);
    // "m_playerNameText" and "OnClickPlayerName" become "Player name".
    static std::string TitleOf(std::string_view name);
};
