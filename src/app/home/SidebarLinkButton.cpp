#include "app/home/SidebarLinkButton.h"

#include "analytics/LKAdsManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/home/MiniTimer.h"
#include "core/OptionalFields.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "social/DeepLinkManager.h"
#include "store/offers/SidebarLinkData.h"
#include "store/screen/StoreMain.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SidebarLinkButton)
{
    OPTIONAL_FIELDS(timer, ShowTween, HideTween, sparkle)
    BUTTONS(OpenUriLink)
}

void SidebarLinkButton::Populate(const Ptr<SidebarLinkData>& link, SidebarLinkLocation location)
{
    m_link = link;
    m_location = location;
    isDataSet = bool(link);
    if (ButtonParent) ButtonParent->SetActive(isDataSet);
    if (!link) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/SidebarLinks/" + link->IconTexture, icon);
    if (label) label->SetText(link->Text());
    if (timer) {
        timer->GetObject().SetActive(link->ShowTimer);
        if (link->ShowTimer) timer->StartCountDown(link->GetSecondsLeft());
    }
    ResetAdvertTimer();
    if (link->Type == SidebarLinkType::RewardedVideo && MainMenuController::Instance())
        MainMenuController::Instance()->StartAdvertLoadRetryCoroutine(nullptr);
}

void SidebarLinkButton::ForceDataReset()
{
    const List<Ptr<SidebarLinkData>> links = SidebarLinkDataManager::Instance().GetActiveLinks(m_location, SidebarLinkType::All);
    Populate(links.empty() ? nullptr : links[0], m_location);
}

void SidebarLinkButton::OpenUriLink()
{
    // Beside a superstar an offer opens where the player stands.
    if (m_link && m_location == SidebarLinkLocation::Superstar && m_link->Type == SidebarLinkType::Offer && m_link->HasOfferId())
        return StoreMain::SidebarOpenOfferModal(m_link->OfferId);
    if (m_link && DeepLinkManager::Instance()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(m_link->GetUri(), true);
}

std::string SidebarLinkButton::GetOfferID() const { return m_link ? m_link->OfferId : ""; }

void SidebarLinkButton::ResetAdvertTimer() { m_advertSeconds = m_link && m_link->Duration > 0 ? float(m_link->Duration) : -1; }

bool SidebarLinkButton::IsAdvertOver() const { return m_link && m_link->Duration > 0 && m_advertSeconds < 0; }

void SidebarLinkButton::UpdateButton()
{
    if (!isDataSet) return;
    // A video is offered only when one can be expected.
    if (m_link->Type == SidebarLinkType::RewardedVideo && ButtonParent)
        ButtonParent->SetActive(LKAdsManager::Instance()->isVideoExpectedToLoad());
    if (m_advertSeconds < 0) return;
    m_advertSeconds -= Clock::GameDelta();
    if (m_advertSeconds < 0) advertTimerExpired();
}

void SidebarLinkButton::DoShowTween() { ShowButtonTween(); }

void SidebarLinkButton::ShowButtonTween(Callback<> done) { PlayTween(ShowTween, std::move(done)); }

void SidebarLinkButton::HideButtonTween(Callback<> done) { PlayTween(HideTween, std::move(done)); }

void SidebarLinkButton::ActivateSparkleWithDelay(float seconds)
{
    if (sparkle) StartRoutine(Sparkle(seconds));
}

Routine SidebarLinkButton::Sparkle(float seconds)
{
    co_await Seconds(seconds);
    if (sparkle) sparkle->SetActive(true);
}
