#include "tests/support/MakersMessages.h"

#include "engine/core/Json.h"
#include "sdk/NorvanePlatform.h"

InAppMessageBuilder& InAppMessageBuilder::AddTestInAppMessage(const std::string& id, int priority, const std::string& placement)
{
    m_message = {.Id = id, .Name = "Name: " + id, .Placements = {placement}, .Type = InAppMessageType::TRIGGERED, .TemplateId = id};
    m_message.Bundle = "[bundle-url]";
    m_message.Priority = priority;
    return *this;
}

std::string JsonString(const InAppMessage& message)
{
    ValueMap properties;
    for (const auto& [key, value] : message.TemplateProperties) properties.Set(key, value);
    ValueMap fields{{"id", message.Id}, {"name", message.Name},
        {"placements", ValueList(message.Placements.begin(), message.Placements.end())}, {"type", NameOf(message.Type)},
        {"templateId", message.TemplateId}, {"properties", std::move(properties)}, {"bundle", message.Bundle}};
    if (!message.Rules.empty()) fields.Set("rules", message.Rules);
    fields.Set("priority", message.Priority);
    fields.Set("version", message.Version);
    for (const auto& [key, date] : {std::pair("startDate", message.StartDate), {"endDate", message.EndDate}})
        if (date.IsSet()) fields.Set(key, date.ToUnix());
    return Json::Write(fields);
}

void InAppMessageLoader::AddInAppMessage(const InAppMessage& message, bool isPrefetched)
{
    m_messages.Add(message);
    if (isPrefetched) m_prefetched.insert(message.Id);
}

static Task<> Answer(std::string reply, double delay, Callback<std::string> done)
{
    co_await Seconds(delay);
    done(reply);
}

void InAppMessageLoader::Install()
{
    std::string all;
    for (const InAppMessage& message : m_messages) all += (all.empty() ? "" : ",") + JsonString(message);
    const Ptr<IInAppMessageApi> api = InAppMessagingPackage::InAppMessageApi();
    api->ChangePrefetchedMessages(m_prefetched);
    api->OnInAppMessagesRawServerFetched = [reply = "{ \"messages\":[" + all + "]}", delay = DelayInSeconds](Callback<std::string> done) {
        Answer(reply, delay, std::move(done)).OwnedBy(NorvanePlatform::Instance().get());
    };
    api->FetchInAppMessages();
}
