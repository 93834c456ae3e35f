#pragma once
#include "sdk/messages/InAppMessageApi.h"

// Messages of the makers for tests, with a source of them in place of the service.
//
//     InAppMessageLoader loader;
//     loader.AddInAppMessage(InAppMessageBuilder().AddTestInAppMessage("m1", /*priority=*/1, "HOME").Build(), /*isPrefetched=*/true);
//     loader.Install();
class InAppMessageBuilder {
public:
    InAppMessageBuilder& AddTestInAppMessage(const std::string& id, int priority, const std::string& placement);
    InAppMessageBuilder& AddType(InAppMessageType type) { return Set(&InAppMessage::Type, type); }
    InAppMessageBuilder& AddTemplateProperties(Map<std::string, std::string> properties)
    {
        return Set(&InAppMessage::TemplateProperties, std::move(properties));
    }
    InAppMessageBuilder& AddRules(const std::string& rules) { return Set(&InAppMessage::Rules, rules); }
    InAppMessageBuilder& AddStartDate(DateTime date) { return Set(&InAppMessage::StartDate, date); }
    InAppMessageBuilder& AddEndDate(DateTime date) { return Set(&InAppMessage::EndDate, date); }
    InAppMessage Build() const { return m_message; }

private:
    template <class T>
    InAppMessageBuilder& Set(T InAppMessage::* field, T value)
    {
        m_message.*field = std::move(value);
        return *this;
    }
    InAppMessage m_message;
};

// As the service writes it, but for how often it may come.
std::string JsonString(const InAppMessage& message);

class InAppMessageLoader {
public:
    double DelayInSeconds = 0;
    void AddInAppMessage(const InAppMessage& message, bool isPrefetched);
    void Install(); // and has the game ask for them

private:
    List<InAppMessage> m_messages;
    std::set<std::string> m_prefetched;
};
