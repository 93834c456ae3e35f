#include "sdk/messages/InAppMessage.h"

#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/NorvanePlatform.h"

static const Value* Member(const Value& record, std::string_view key)
{
    const Value* value = record.Find(key);
    return value && !value->IsNull() ? value : nullptr;
}

static std::string Needed(const Value& record, std::string_view key)
{
    const Value* value = Member(record, key);
    if (!value) throw ArgumentError("a message without \"" + std::string(key) + "\"");
    return value->To<std::string>();
}

static std::string TextOr(const Value& record, std::string_view key)
{
    const Value* value = Member(record, key);
    return value ? value->To<std::string>() : "";
}

static int NumberOr(const Value& record, std::string_view key, int otherwise)
{
    const Value* value = Member(record, key);
    return value && value->To<int>() >= 0 ? value->To<int>() : otherwise;
}

static DateTime DateOr(const Value& record, std::string_view key)
{
    const Value* value = Member(record, key);
    return value ? DateTime::FromUnix(Saturate<int64_t>(RoundHalfEven(value->To<double>()))) : DateTime();
}

static Ptr<InAppMessage> Read(const Value& record)
{
    const auto message = New<InAppMessage>();
    message->Id = Needed(record, "id");
    message->Name = Needed(record, "name");
    const Value* placements = Member(record, "placements");
    if (!placements || !placements->IsList() || placements->size() == 0) throw ArgumentError("a message without \"placements\"");
    for (const Value& placement : placements->List()) message->Placements.Add(placement.To<std::string>());
    const std::string type = Needed(record, "type");
    if (const auto known = Parse<InAppMessageType>(type, EnumText::OrDigits)) message->Type = *known;
    else QVLogger::LogWarning("InAppMessageType not found: " + type);
    message->TemplateId = Needed(record, "templateId");
    if (const Value* properties = Member(record, "properties"); properties && properties->IsMap())
        for (const auto& [key, value] : properties->Map())
            message->TemplateProperties.Set(key, value.IsMap() || value.IsList() ? Json::Write(value) : value.To<std::string>());
    message->Bundle = TextOr(record, "bundle");
    message->Rules = TextOr(record, "rules");
    message->Priority = NumberOr(record, "priority", 9999);
    message->Version = NumberOr(record, "version", 0);
    message->StartDate = DateOr(record, "startDate");
    message->EndDate = DateOr(record, "endDate");
    message->Frequency = Frequency::Read(record);
    return message;
}

List<Ptr<InAppMessage>> InAppMessage::ReadAll(const std::string& reply)
{
    List<Ptr<InAppMessage>> messages;
    if (reply.empty()) return messages;
    const Value envelope = Json::Parse(reply);
    if (!envelope.IsMap()) throw FormatError("the messages are no JSON");
    const Value* records = Member(envelope, "messages");
    if (!records || !records->IsList()) return messages;
    for (const Value& record : records->List()) {
        try {
            Ptr<InAppMessage> message = Read(record);
            if (std::ranges::any_of(kSupported, [&](const char* type) { return NameOf(message->Type) == type; }))
                messages.Add(std::move(message));
        } catch (const std::exception& error) {
            constexpr size_t kLongest = 500; // of what the log shows of it
            const std::string text = "Failed to parse In App Message :" + Json::Write(record).substr(0, kLongest);
            QVLogger::LogWarning(text + ": " + error.what());
            NorvanePlatform::ReportException(error.what(), text);
        }
    }
    return messages;
}
