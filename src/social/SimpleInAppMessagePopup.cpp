#include "social/SimpleInAppMessagePopup.h"

#include "analytics/PrimerManager.h"
#include "app/home/HomeVisit.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "engine/render/Texture.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "sdk/messages/InAppMessageApi.h"
#include "social/DeepLinkManager.h"
#include "social/InAppMessageManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/BackButtonManager.h"

DESCRIBE(SimpleInAppMessagePopup)
{
    FIELDS(popupCanvas, panel, shade, BackgroundImage, primaryButton, secondaryButton, remainingTimeObject, primaryLabel, secondaryLabel,
        remainingTimeLabel)
    OPERATIONS(OnClickPrimary, OnClickSecondary, Close)
}

namespace {

using URLType = SimpleInAppMessagePopup::URLType;
constexpr Vector2 kFull = {0, 0}, kLarge = {0.05f, 0.1f}, kSmall = {0.08f, 0.27f}; // room around the picture, as parts of the screen

constexpr std::string_view kHome = "HOME"; // where others want to tell something, too

const struct MessageTemplate {
    std::string_view id;
    URLType links;
    Vector2 room;
} kTemplates[] = {
    {"full_screen_interstitial", URLType::DeepLink, kFull},
    {"large_interstitial", URLType::DeepLink, kLarge},
    {"small_interstitial", URLType::DeepLink, kSmall},
    {"full_screen_interstitial_weblink", URLType::WebURL, kFull},
    {"large_interstitial_weblink", URLType::WebURL, kLarge},
    {"small_interstitial_weblink", URLType::WebURL, kSmall},
    {"chained_message", URLType::Chained, kLarge},
    {"rate_app", URLType::Store, kSmall},
};

const MessageTemplate* FindTemplate(const InAppMessage& message)
{
    for (const MessageTemplate& row : kTemplates)
        if (row.id == message.TemplateId) return &row;
    return nullptr;
}

} // namespace

bool SimpleInAppMessagePopup::CanShow(const InAppMessage& message)
{
    return FindTemplate(message) && !message.Property("bg_image").empty();
}

// "!!KEY|link"
SimpleInAppMessagePopup::ButtonData SimpleInAppMessagePopup::ReadButton(const InAppMessage& message, const std::string& property)
{
    const List<std::string> parts = Split(message.Property(property), '|');
    return parts.size() < 2 ? ButtonData() : ButtonData{ZQXLocalization::Get(parts[0]), parts[1]};
}

void SimpleInAppMessagePopup::OnTriggeredMessage(const std::string& placement, const Ptr<InAppMessage>& message)
{
    const MessageTemplate& look = *FindTemplate(*message);
    m_message = message;
    m_placement = placement;
    m_urlType = look.links;
    m_buttons[PRIMARY_BUTTON_INDEX] = ReadButton(*message, "primary_button");
    m_buttons[SECONDARY_BUTTON_INDEX] = ReadButton(*message, "secondary_button");
    panel->SetAnchors(look.room, Vector2{1, 1} - look.room);
    primaryLabel->SetText(m_buttons[PRIMARY_BUTTON_INDEX].Name);
    primaryButton->SetActive(!m_buttons[PRIMARY_BUTTON_INDEX].Name.empty());
    secondaryLabel->SetText(m_buttons[SECONDARY_BUTTON_INDEX].Name);
    secondaryButton->SetActive(!m_buttons[SECONDARY_BUTTON_INDEX].Name.empty());
    int timer = 0;
    remainingTimeObject->SetActive(false);
    if (m_urlType != URLType::Store && TryParseNumber(message->Property("timer"), timer) && timer != 0) ShowRemainingMessageTime();
    StartRoutine(LoadBackgroundImageFromURL(message->Property("bg_image")));
}

void SimpleInAppMessagePopup::ShowRemainingMessageTime()
{
    const Duration left = m_message->EndDate - TFUtils::ServerTimeUtc();
    if (left <= Duration()) return;
    remainingTimeLabel->SetText(ZQXLocalization::Fill("!!R38_IAM_TIMELEFT", left.Days(), left.Hours()));
    remainingTimeObject->SetActive(true);
}

Routine SimpleInAppMessagePopup::LoadBackgroundImageFromURL(std::string url)
{
    constexpr uint64_t kLargest = 8 << 20;
    const Ptr<WebRequest> request = WebRequest::Get(url);
    request->SetLimit(kLargest);
    co_await request->Send();
    const Ptr<Texture> picture = request->Error().empty() ? Texture::Decode(request->Data(), m_message->Id) : nullptr;
    if (!picture) co_return DestroySoon(GetObject());
    BackgroundImage->SetTexture(picture);
    const Vector2 size = picture->GetSize(), room = panel->GetRect().Size();
    panel->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    panel->SetSizeDelta(size * std::min(room.x / size.x, room.y / size.y)); // the whole picture, in its shape
    if (m_placement == kHome) co_await Until(&HomeVisit::IsCalendarKnown);
    Open();
}

void SimpleInAppMessagePopup::Open()
{
    if (InAppMessageManager::Instance()->IsShowing(m_placement) || !InAppMessageManager::IsCalm() || PrimerManager::IsActivePrimer ||
        (m_placement == kHome && !HomeVisit::MayTell("message"))) // it comes another time
        return DestroySoon(GetObject());
    m_isOpen = true;
    BackButtonManager::Listen(Bind(this, &SimpleInAppMessagePopup::Close));
    popupCanvas->SetAlpha(1);
    panel->SetLocalScale(Vector3{0.85f, 0.85f, 1});
    Tween::Scale(panel, {1, 1, 1}, 0.2f);
    PlaySound("Sounds/Popup");
    shade->SetActive(true);
    popupCanvas->SetCatchesTouches(true);
    if (const Ptr<IInAppMessageApi> service = InAppMessagingPackage::InAppMessageApi())
        service->HandleImpression(
            {.id = m_message->Id, .placement = m_placement, .screenCategory = m_placement, .screenSubcategory = m_placement});
}

void SimpleInAppMessagePopup::OnFrame()
{
    if (m_isOpen && !InAppMessageManager::IsCalm()) Close();
}

void SimpleInAppMessagePopup::OnDisabled() { BackButtonManager::StopListening(Bind(this, &SimpleInAppMessagePopup::Close)); }

void SimpleInAppMessagePopup::Close()
{
    m_isOpen = false;
    DestroySoon(GetObject());
}

// ---- The buttons

void SimpleInAppMessagePopup::OnActionButtonClick(int index)
{
    const std::string link = m_buttons[index].ActionLink;
    if (m_urlType == URLType::Store) {
        if (index != PRIMARY_BUTTON_INDEX) return;
        if (!link.empty()) ShowWebPage(link);
        return Close();
    }
    const List<Callback<>> others = InAppMessageManager::Instance()->GetButtonCallback(m_placement);
    Close();
    Follow(link, index);
    if (others.size() == 1) others[0]();
    else if (size_t(index) < others.size()) others[index]();
}

void SimpleInAppMessagePopup::Follow(const std::string& link, int index)
{
    if (m_urlType == URLType::Chained) {
        List<std::string> next;
        for (const auto& [key, value] : m_message->TemplateProperties)
            if (key.find("message") != std::string::npos) next.Add(value);
        const size_t place = index == PRIMARY_BUTTON_INDEX ? 0 : 1;
        if (!link.empty()) InAppMessageManager::Instance()->TriggerMessage(link);
        else if (place < next.size()) InAppMessageManager::Instance()->TriggerMessage(next[place]);
        return;
    }
    if (link.empty()) return;
    if (m_urlType == URLType::WebURL) ShowWebPage(link);
    else if (DeepLinkManager::HasInstance()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
}
