#include "sdk/messages/InAppMessageApi.h"

#include "engine/system/App.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/canvas/SchemaRenderApi.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/ServiceBehaviour.h"
#include "sdk/core/Tools.h"
#include "sdk/messages/SystemDialogApi.h"
#include "sdk/NorvanePlatform.h"

static constexpr double kPollMinutes = 3;

IInAppMessageApi::IInAppMessageApi() : m_store(New<InAppMessageProvider>()) {}
IInAppMessageApi::~IInAppMessageApi() = default;

void IInAppMessageApi::Begin()
{
    NorvaneServiceFactory::GetService<UserIdProvider>()->OnUserIdChanged += Bind(this, &IInAppMessageApi::OnUserChanged);
    m_poller = New<ThrottledAction>([this] { FetchInAppMessages(); }, // bound, it would keep this alive, which keeps it
        Duration::FromMinutes(kPollMinutes), /*waitsFirst=*/true);
    m_store->Restore();
    FetchInAppMessages();
}

void IInAppMessageApi::OnUserChanged(std::string)
{
    m_store->Forget();
    m_store->Restore();
    FetchInAppMessages();
}

void IInAppMessageApi::EnableServerConnection() { m_asksServer = true; }
void IInAppMessageApi::FetchInAppMessages()
{
    if (OnInAppMessagesRawServerFetched) OnInAppMessagesRawServerFetched(m_store->Taker());
    else if (m_asksServer) m_store->Fetch().OwnedBy(NorvanePlatform::Instance().get());
}
void IInAppMessageApi::Poll()
{
    if (m_polls && m_poller) m_poller->UpdateIfNeeded();
}
void IInAppMessageApi::ChangePollerTimer(int minutes) { m_poller->SetCooldown(Duration::FromMinutes(minutes)); }

void IInAppMessageApi::Reset()
{
    OnTriggeredNewInAppMessage.Clear();
    m_store->OnRetrieved.Clear();
    OnInAppMessagesRawServerFetched = nullptr;
    m_asksServer = false;
    m_store->Forget();
    m_store->DeleteFiles();
}

// ---- Showing

void IInAppMessageApi::TriggerInAppMessage(const std::string& placement)
{
    // One that nobody can show makes way for the next.
    while (const Ptr<InAppMessage> message = m_store->Choose(placement)) {
        const bool isForTheGame = message->Type == InAppMessageType::TRIGGERED;
        if (!isForTheGame || OnTriggeredNewInAppMessage.HasListeners()) return Show(placement, message);
        m_store->Remove(message->Id);
    }
}

void IInAppMessageApi::ForceTriggerInAppMessage(const std::string& id)
{
    if (const Ptr<InAppMessage> message = m_store->GetById(id)) Show(id, message);
}

static void ShowRich(IInAppMessageApi& api, InAppMessageProvider& store, const InAppMessage& message)
{
    const std::string* code = message.TemplateProperties.Find("render_code");
    if (!code) {
        QVLogger::LogWarning("[MESSAGING SDK] Tried to trigger Rich Message without render code. Message: " + message.Id);
        return store.Remove(message.Id);
    }
    if (code->empty()) return;
    SchemaRenderApi::Render(message.Id, *code);
    api.HandleImpression(
        {.id = message.Id, .placement = message.Name, .screenCategory = "RICH MESSAGE", .screenSubcategory = "RICH MESSAGE"});
}

void IInAppMessageApi::Show(const std::string& placement, const Ptr<InAppMessage>& message)
{
    switch (message->Type) {
    case InAppMessageType::RICH_MESSAGE: return ShowRich(*this, *m_store, *message);
    case InAppMessageType::SYSTEM_DIALOG: return SystemDialogApi::Show(placement, *message);
    default: OnTriggeredNewInAppMessage(placement, message);
    }
}

bool IInAppMessageApi::InAppMessageIsPrefetched(const std::string& id) const
{
    const Ptr<InAppMessage> message = m_store->GetById(id);
    return message && m_store->IsPrefetched(*message);
}
bool IInAppMessageApi::InAppMessageIsActive(const std::string& id) const
{
    const Ptr<InAppMessage> message = m_store->GetById(id);
    return message && m_store->IsActive(*message);
}
Map<std::string, List<InAppMessageStatus>> IInAppMessageApi::GetInAppMessagesPlacementStatus(const std::string& placement) const
{
    return m_store->StatusOf(placement);
}

// ---- Reports

static UIEvent Describe(const ShownMessage& shown, const InAppMessage& message)
{
    return {.screenId = message.Id,
        .screenName = message.Name,
        .screenType = "pop-up",
        .screenCategory = shown.screenCategory,
        .screenSubcategory = shown.screenSubcategory,
        .previousScreenId = shown.previousScreenId,
        .previousScreenName = shown.previousScreenName,
        .previousScreenCategory = shown.placement,
        .screenContent = shown.screenContent,
        .flowName = shown.flowName,
        .flowOrder = shown.flowOrder};
}

void IInAppMessageApi::HandleImpression(const ShownMessage& shown)
{
    const Ptr<InAppMessage> message = m_store->GetById(shown.id);
    if (!message) return;
    m_store->CountImpression(*message);
    UIEvent event = Describe(shown, *message);
    event.interactionType = "load";
    event.interactionObject = message->Id;
    event.interactionObjectCategory = "display";
    AnalyticsPackage::Events().TrackUI(event);
}

void IInAppMessageApi::HandleAction(
    const ShownMessage& shown, const std::string& interactionObject, std::optional<std::string> objectCategory)
{
    const Ptr<InAppMessage> message = m_store->GetById(shown.id);
    if (!message) return;
    UIEvent event = Describe(shown, *message);
    event.interactionObject = interactionObject;
    event.interactionObjectCategory = std::move(objectCategory);
    AnalyticsPackage::Events().TrackUI(event);
}

// ---- The package

Ptr<IInAppMessageApi> InAppMessagingPackage::InAppMessageApi() { return NorvaneServiceFactory::GetServiceIfExists<IInAppMessageApi>(); }

namespace {

class InAppMessagingServiceBehaviour : public IServiceBehaviour {
public:
    int Priority() const override { return 30001; }
    void Start() override { InAppMessagingPackage::InAppMessageApi()->Begin(); }
    void Update() override { InAppMessagingPackage::InAppMessageApi()->Poll(); }
};

class MessagingSetup : public GenericSdkPackageSetup {
public:
    MessagingSetup() : GenericSdkPackageSetup({50, "com.norvane.sdk.messaging", "messaging", "2.0.1"}) {}
    void Init() override
    {
        if (!NorvaneServiceFactory::ServiceExists<IClockProvider>()) NorvaneServiceFactory::Register<IClockProvider>(New<DefaultClock>());
        NorvaneServiceFactory::Register(New<IInAppMessageApi>());
        SystemDialogApi::Begin();
        ServiceBehaviourRegister::Add(New<InAppMessagingServiceBehaviour>());
    }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<MessagingSetup>()); });
