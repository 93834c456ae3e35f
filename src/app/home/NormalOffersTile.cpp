#include "app/home/NormalOffersTile.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/MiniTimer.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/offers/SidebarLinkData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NormalOffersTile)
{
    FIELDS(icon, label, timer)
    BUTTONS(OnClick)
}

void NormalOffersTile::Populate(const Ptr<SidebarLinkData>& link)
{
    m_link = link;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/SidebarLinks/" + link->IconTexture, icon);
    label->SetText(link->Text());
    timer->GetObject().SetActive(link->ShowTimer);
    if (link->ShowTimer) timer->StartCountDown(link->GetSecondsLeft());
}

void NormalOffersTile::OnClick()
{
    if (!m_link || TutorialController::IsTeaching()) return;
    PlayerInfoScript::State().TrackScreenTriggerPoint.Set(m_link->OfferId, "Home");
    UIManager::Instance()->QueuePush("frontEnd_offers_home_screen_r53",
        New<ScreenInfo>(ScreenInfo{{"currentOffer", m_link}, {"previous_screen_id", std::string("Pop_Offers")},
            {"previous_screen_name", std::string("PopupOffers_Home")}, {"previous_screen_category", std::string("offers")},
            {"trigger_point", std::string("manual")}}));
}
