#include "app/home/MoreMenuController.h"

#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/signin/LKFacebookManager.h"
#include "app/signin/LKGameCenterManager.h"
#include "app/signin/NorvaneIDManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/LiveOpsSettingsData.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Slider.h"
#include "sdk/CustomerSupportPackage.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MoreMenuController)
{
    TEMPLATE("Prefabs/UI_FrontEnd_More_Main");
    FIELDS(musicSlider, effectsSlider, redeemButton, norvaneButton, norvaneTick, facebookTick)
    BUTTONS(OnClickBack, OnClickRedeemCode, OnClickNotifications, OnClickBlockedUsers, OnClickDailyReward, OnClickMail, OnClickBlog,
        OnClickNorvaneId, OnFacebookLoginButtonClicked, OnClickAchievements, OnClickSupport, OnClickTerms, OnClickPrivacy,
        OnClickDeleteAccount)
    OPERATIONS(MenuShowFunc, OnMusicVolume, OnEffectsVolume)
}

static constexpr const char* kMusic = ZQXMusicController::MUSIC_VOLUME_KEY;
static constexpr const char* kEffects = ZQXSoundPlayer::SFX_VOLUME_KEY;

void MoreMenuController::MenuShowFunc()
{
    musicSlider->SetValue(Preferences::GetFloat(kMusic, 1));
    effectsSlider->SetValue(Preferences::GetFloat(kEffects, 1));
    redeemButton->SetActive(LiveOpsSettingsDataManager::EnablePromoCode());
    norvaneButton->SetActive(NorvaneIDManager::IsEnable());
}

void MoreMenuController::OnCreated() { LKGameCenterManager::Instance()->Setup(); }

// A sign-in ends outside the game, at any time.
void MoreMenuController::OnFrame()
{
    if (!musicSlider->IsComponentRunning()) return; // the panel is closed
    norvaneTick->SetActive(NorvaneIDManager::Instance()->IsLoggedIn());
    facebookTick->SetActive(LKFacebookManager::Instance()->IsLoggedIn());
}

void MoreMenuController::OnClickBack()
{
    if (const Ref<UIScreen> top = UIManager::Instance()->TopScreen()) top->Back();
}

// ---- Sound

void MoreMenuController::OnMusicVolume(float volume)
{
    Preferences::SetFloat(kMusic, volume);
    if (ZQXMusicController::Instance()) ZQXMusicController::Instance()->SetMusicVolume(volume);
}

void MoreMenuController::OnEffectsVolume(float volume)
{
    constexpr float kStep = 0.1f; // a drag is heard as a row of ticks
    const bool isNextStep = int(volume / kStep) != int(Preferences::GetFloat(kEffects, 1) / kStep);
    Preferences::SetFloat(kEffects, volume);
    if (ZQXMusicController::Instance()) ZQXMusicController::Instance()->SetSfxVolume(ZQXMusicController::LinearToDecibel(volume));
    if (isNextStep) PlaySound("Sounds/Count");
}

// ---- Where the rows lead

void MoreMenuController::OnClickRedeemCode()
{
    if (LiveOpsSettingsDataManager::EnablePromoCode()) UIManager::Instance()->QueuePush("frontEnd_promo_code_popup");
}

void MoreMenuController::OnClickNotifications()
{
    UIManager::Instance()->QueuePush("frontEnd_notification_setting_r52",
        New<ScreenInfo>(ScreenInfo{{"previous_screen_id", std::string("Pop_Setting")},
            {"previous_screen_name", std::string("PopupSettings")}, {"previous_screen_category", std::string("settings")}}));
}
void MoreMenuController::OnClickBlockedUsers() { UIManager::Instance()->QueuePush("frontEnd_blocked_user_list"); }
void MoreMenuController::OnClickDailyReward() { UIManager::Instance()->QueuePush("frontEnd_monthly_calendar"); }
void MoreMenuController::OnClickMail() { UIManager::Instance()->QueuePush("frontEnd_mail_main"); }
void MoreMenuController::OnClickBlog()
{
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->OnClickSocialBlog();
}
void MoreMenuController::OnClickDeleteAccount() { UIManager::Instance()->QueuePush("frontEnd_delete_ios_account_r562"); }

void MoreMenuController::OnClickTerms() { ShowWebPage(GameConstants::TermsOfServiceUrl()); }
void MoreMenuController::OnClickPrivacy() { ShowWebPage(GameConstants::PrivacyUrl()); }

void MoreMenuController::OnClickSupport()
{
    const Ptr<ICustomerSupportApi> desk = CustomerSupportPackage::CustomerSupportApi();
    if (!desk) return;
    ReadingPause::Begin(); // a double tap would open it twice
    const LKPlayerData& player = PlayerInfoScript::Player();
    const SpindleSessionManager& session = *SpindleSessionManager::Instance();
    desk->AddCustomMetadata("player_id", player.ID);
    desk->AddCustomMetadata("player_name", player.Name);
    desk->AddCustomMetadata("facebook_id", session.GetLinkID(SQServer::LoginType::FACEBOOK));
    desk->AddCustomMetadata("norvane_id", session.GetLinkID(SQServer::LoginType::NORVANEID));
    desk->ShowHelp();
}

// ---- Accounts: a tap links one, or asks whether to part from it

void MoreMenuController::OnClickAchievements() { LKGameCenterManager::Instance()->ShowAchievementsUI(); }

void MoreMenuController::OnClickNorvaneId()
{
    const Ref<NorvaneIDManager> account = NorvaneIDManager::Instance();
    if (account->IsLoggedIn()) AskToUnlink("!!HOME_ACCOUNT", Bind(account.get(), &NorvaneIDManager::Unlink));
    else account->Link();
}

void MoreMenuController::OnFacebookLoginButtonClicked()
{
    const Ref<LKFacebookManager> account = LKFacebookManager::Instance();
    if (account->IsLoggedIn()) AskToUnlink("!!HOME_FACEBOOK", Bind(this, &MoreMenuController::UnlinkFacebook));
    else account->Link();
}

void MoreMenuController::AskToUnlink(const char* account, Callback<> unlink)
{
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!HOME_UNLINK_TITLE"),
        ZQXLocalization::Fill("!!HOME_UNLINK_BODY", ZQXLocalization::Get(account)), std::move(unlink), nullptr);
}

void MoreMenuController::UnlinkFacebook()
{
    LKFacebookManager::Instance()->Unlink([] {
        SpindleSessionManager::Instance()->RemoveLink(SQServer::LoginType::FACEBOOK);
        PlayerInfoScript::Player().UsingFacebook = false;
        PlayerInfoScript::Instance()->SaveLK([] { SpindleStartUpScene::Instance()->ReloadGame(); });
    });
}
