#include "sdk/messages/InAppMessageProvider.h"

#include "engine/core/Json.h"
#include "engine/core/Sort.h"
#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Files.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/Tools.h"

static std::string UserId() { return NorvaneServiceFactory::GetService<UserIdProvider>()->UserId; }
static DateTime Now() { return NorvaneServiceFactory::GetService<IClockProvider>()->GetServerTime(); }

InAppMessageProvider::InAppMessageProvider()
    : m_rules(
          [](const std::string& key) {
              const auto user = NorvaneServiceFactory::GetServiceIfExists<IAttributesProvider>();
              return user ? user->Get(key) : Value();
          },
          [](const std::string& key) { return NorvaneServiceFactory::GetService<DeviceAttributesProvider>()->Get(key); })
{
}

// ---- Files. Ids come from the service, so they are names of single files only.

static std::string Folder() { return Files::PersistentFolder() + "/Sdk/InAppMessages"; }
static std::string UserFolder()
{
    const std::string user = EscapeUri(UserId());
    return Files::Join(Folder(), user.empty() || !Files::IsPlainName(user) ? "EMPTY" : user);
}
static std::string CountsFile(const std::string& id)
{
    return Files::IsPlainName(id) ? Files::Join(UserFolder() + "/InAppMessagesStats", id) : "";
}
static std::string ContentFile() { return UserFolder() + "/InAppMessagesContent"; }

static void WriteSoon(const std::string& path, const std::string& text)
{
    const auto work = NorvaneServiceFactory::GetService<BackgroundWork>();
    work->ScheduleBackgroundWork([path, text] {
        try {
            Files::Write(path, text, Files::Access::OwnerOnly);
        } catch (const FileError& error) {
            QVLogger::LogWarning(std::string("Failed to persist: ") + error.what());
        }
    });
}

static void ReadCounts(InAppMessage& message)
{
    std::string text;
    const std::string path = CountsFile(message.Id);
    if (path.empty() || !Files::TryRead(path, text)) return;
    try {
        message.Frequency.ReadState(Json::Parse(text));
    } catch (const std::exception& error) {
        QVLogger::LogWarning(std::string("Failed to persist: ") + error.what());
    }
}

void InAppMessageProvider::DeleteFiles()
{
    const auto work = NorvaneServiceFactory::GetService<BackgroundWork>();
    work->ScheduleBackgroundWork([folder = Folder()] { Files::DeleteFolder(folder); });
}

void InAppMessageProvider::Restore()
{
    std::string text;
    if (!Files::TryRead(ContentFile(), text)) return;
    try {
        Apply(InAppMessage::ReadAll(text));
    } catch (const std::exception& error) {
        QVLogger::LogWarning(std::string("The kept messages cannot be read: ") + error.what());
    }
}

void InAppMessageProvider::CountImpression(InAppMessage& message)
{
    message.Frequency.AddImpression(Now());
    if (const std::string path = CountsFile(message.Id); !path.empty()) WriteSoon(path, Json::Write(message.Frequency.WriteState()));
}

// ---- The service

static std::string Setting(const Value& config, std::string_view key)
{
    const Value* value = config.IsMap() ? config.Find(key) : nullptr;
    return value && value->IsText() ? value->Text() : "";
}

// Messages may have a host of their own; without one they come from where all services are.
static std::string AddressOf(const Value& config, const std::string& path)
{
    const std::string all = SdkFiles::ServiceUrl("messaging/" + path); // empty without a network
    const std::string own = Setting(config, "messagingServerHost");
    return own.empty() || all.empty() ? all : "https://" + own + "/" + path;
}

Task<> InAppMessageProvider::Fetch()
{
    constexpr int kTimeout = 6;          // s
    constexpr uint64_t kLimit = 4 << 20; // bytes
    const std::string user = UserId(), locale = NorvaneServiceFactory::GetService<GameLocaleProvider>()->GameLocale;
    const Value config = SdkFiles::ReadShipped("Norvane/MessagingConfig");
    const std::string address = AddressOf(config, "v1/apps/" + EscapeUri(CommonConfig::GetApiKey()) + "/users/" + EscapeUri(user) +
                                                      (locale.empty() ? "" : "/" + EscapeUri(locale)) + "/client/messages");
    if (user.empty() || address.empty()) co_return;

    ValueMap body{{"packageVersion", "2.0.1"},
        {"supportedMessageTypes", ValueList(std::begin(InAppMessage::kSupported), std::end(InAppMessage::kSupported))}};
    if (const auto attributes = NorvaneServiceFactory::GetServiceIfExists<IAttributesProvider>())
        for (const auto& [key, value] : attributes->GetAllAttributes().Map()) body.Set(key, value);
    const Ptr<WebRequest> request = WebRequest::Post(address, Json::Write(body), "application/json");
    if (const std::string token = Setting(config, "messagingServerToken"); !token.empty())
        request->SetHeader("Authorization", "Bearer " + token);
    request->SetTimeout(kTimeout);
    request->SetLimit(kLimit);
    co_await request->Send();

    if (request->Error().empty()) Take(user, request->Data());
    else QVLogger::LogWarning("Messages: Error: " + WithoutQuery(request->Error()));
}

Callback<std::string> InAppMessageProvider::Taker()
{
    return [store = std::weak_ptr(shared_from_this()), user = UserId()](const std::string& reply) {
        if (const auto self = std::static_pointer_cast<InAppMessageProvider>(store.lock())) self->Take(user, reply);
    };
}

void InAppMessageProvider::Take(const std::string& user, const std::string& reply)
{
    if (user != UserId()) return; // another player's by now
    List<Ptr<InAppMessage>> messages;
    try {
        messages = InAppMessage::ReadAll(reply);
    } catch (const std::exception& error) {
        return QVLogger::LogWarning(std::string("Messages: ") + error.what());
    }
    Apply(messages);
    WriteSoon(ContentFile(), reply);
    OnRetrieved(messages);
}

void InAppMessageProvider::Apply(const List<Ptr<InAppMessage>>& messages)
{
    Map<std::string, Ptr<InAppMessage>> all;
    for (const Ptr<InAppMessage>& message : messages) {
        if (all.Contains(message->Id)) continue;
        if (const Ptr<InAppMessage>* known = m_messages.Find(message->Id)) message->Frequency.MergeState((*known)->Frequency);
        else ReadCounts(*message);
        all.Set(message->Id, message);
    }
    m_messages = std::move(all);
}

// ---- The choice

List<Ptr<InAppMessage>> InAppMessageProvider::ByPlacement(const std::string& placement) const
{
    List<Ptr<InAppMessage>> found;
    for (const auto& [id, message] : m_messages)
        if (message->Placements.Contains(placement)) found.Add(message);
    StableSort(found, [](const Ptr<InAppMessage>& a, const Ptr<InAppMessage>& b) { return a->Priority < b->Priority; });
    return found;
}

static bool HasStarted(const InAppMessage& message) { return !message.StartDate.IsSet() || message.StartDate <= Now(); }
static bool HasEnded(const InAppMessage& message) { return message.EndDate.IsSet() && message.EndDate < Now(); }

bool InAppMessageProvider::IsActive(const InAppMessage& message) const
{
    return HasStarted(message) && !HasEnded(message) && message.Frequency.CanDisplay(Now()) && m_rules.Eval(message.Rules);
}
bool InAppMessageProvider::IsPrefetched(const InAppMessage& message) const
{
    return message.Type != InAppMessageType::TRIGGERED || prefetched.contains(message.Id);
}

Ptr<InAppMessage> InAppMessageProvider::Choose(const std::string& placement) const
{
    for (const Ptr<InAppMessage>& message : ByPlacement(placement))
        if (IsActive(*message) && IsPrefetched(*message)) return message;
    return nullptr;
}

Map<std::string, List<InAppMessageStatus>> InAppMessageProvider::StatusOf(const std::string& placement) const
{
    Map<std::string, List<InAppMessageStatus>> all;
    for (const Ptr<InAppMessage>& message : ByPlacement(placement)) {
        List<InAppMessageStatus>& status = all.Make(message->Id);
        if (!HasStarted(*message)) status.Add({"not-started"});
        if (HasEnded(*message)) status.Add({"ended"});
        if (!IsPrefetched(*message)) status.Add({"not-prefetched"});
        if (!m_rules.Eval(message->Rules)) status.Add({"rule-engine-imparity"});
        if (!message->Frequency.CanDisplay(Now())) {
            List<std::string> units;
            for (const FrequencyUnit unit : message->Frequency.UnitsUnfulfilled(Now())) units.Add(NameOf(unit));
            status.Add({"freq-capped", std::move(units)});
        }
        if (status.empty()) status.Add({"available"});
    }
    return all;
}
