#include "app/home/MoreMenuController.h"

#include "app/assets/ZQXMusicController.h"
#include "app/home/BottomMenuController.h"
#include "data/LiveOpsSettingsData.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Slider.h"
#include "ui/SimplePopupController.h"
#include "ui/UILoaders.h"
#include "ui/UIManager.h"

DESCRIBE(MoreMenuController)
{
    TEMPLATE("Prefabs/UI_FrontEnd_More_Main");
    FIELDS(musicSlider, effectsSlider, redeemButton)
    BUTTONS(OnClickBack, OnClickRedeemCode, OnClickNotifications, OnClickBlockedUsers, OnClickDailyReward, OnClickNorvaneId,
        OnFacebookLoginButtonClicked, OnClickAchievements, OnClickSupport, OnClickTerms, OnClickPrivacy, OnClickDeleteAccount)
    OPERATIONS(MenuShowFunc, OnMusicVolume, OnEffectsVolume)
}
DESCRIBE(MoreMenuScreen) { TEMPLATE("Prefabs/frontEnd_more_menu"); }

static constexpr const char* kMusic = "Music_Volume";
static constexpr const char* kEffects = "SFX_Volume";

Routine MoreMenuScreen::PushRoutine(Ptr<ScreenInfo> info)
{
    if (MoreMainMenuLoader::Instance()) MoreMainMenuLoader::Instance()->MoreMenuController(); // makes the panel that the base shows
    return StackBaseController::PushRoutine(std::move(info));
}

void MoreMenuController::MenuShowFunc()
{
    musicSlider->SetValue(Preferences::GetFloat(kMusic, 1));
    effectsSlider->SetValue(Preferences::GetFloat(kEffects, 1));
    redeemButton->SetActive(LiveOpsSettingsDataManager::EnablePromoCode());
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
    Preferences::SetFloat(kEffects, volume);
    if (ZQXMusicController::Instance()) ZQXMusicController::Instance()->SetSfxVolume(ZQXMusicController::LinearToDecibel(volume));
}

// ---- Where the rows lead

void MoreMenuController::OnClickRedeemCode() { BottomMenuController::OpenScreen("frontEnd_promo_code_popup"); }
void MoreMenuController::OnClickNotifications() { BottomMenuController::OpenScreen("frontEnd_notification_setting_r52"); }
void MoreMenuController::OnClickBlockedUsers() { BottomMenuController::OpenScreen("frontEnd_blocked_user_list"); }
void MoreMenuController::OnClickDailyReward() { BottomMenuController::OpenScreen("frontEnd_monthly_calendar"); }
void MoreMenuController::OnClickDeleteAccount() { BottomMenuController::OpenScreen("frontEnd_delete_ios_account_r562"); }

void MoreMenuController::OnClickNorvaneId() { BottomMenuController::TellComingSoon(); }
void MoreMenuController::OnFacebookLoginButtonClicked() { BottomMenuController::TellComingSoon(); }
void MoreMenuController::OnClickAchievements() { BottomMenuController::TellComingSoon(); }
void MoreMenuController::OnClickSupport() { BottomMenuController::TellComingSoon(); }

void MoreMenuController::OnClickTerms() { SimplePopupController::Instance()->OnClickNorvaneTos(); }
void MoreMenuController::OnClickPrivacy() { SimplePopupController::Instance()->OnClickNorvnePrivacy(); }
