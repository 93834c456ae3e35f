#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "sdk/messages/Frequency.h"

ENUM(InAppMessageType, DEFAULT = 0, TRIGGERED, SYSTEM_DIALOG, LOCAL_NOTIFICATION, RICH_MESSAGE)

// Something that the makers want to tell this player, at moments that have names such as "HOME".
struct InAppMessage {
    std::string Id, Name;
    List<std::string> Placements;
    InAppMessageType Type = InAppMessageType::DEFAULT;
    std::string TemplateId;
    Map<std::string, std::string> TemplateProperties;
    std::string Bundle, Rules;
    int Priority = 0; // lower ones come first
    ::Frequency Frequency;
    int Version = 0;
    DateTime StartDate, EndDate; // not set: no limit

    std::string Property(const std::string& key) const { return TemplateProperties.Get(key); }

    // Of {"messages": [...]}, those that somebody can show. One that cannot be read costs only itself. Throws FormatError for no JSON.
    static List<Ptr<InAppMessage>> ReadAll(const std::string& reply);
    static constexpr const char* kSupported[] = {"TRIGGERED", "RICH_MESSAGE", "SYSTEM_DIALOG"};
};
