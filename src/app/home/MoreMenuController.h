#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Slider;

// The settings: sound, notifications, accounts, help.
class MoreMenuController : public Component {
    COMPONENT(MoreMenuController, Component)
public:
    void OnClickBack();
    void OnMusicVolume(float volume);
    void OnEffectsVolume(float volume);
    void OnClickRedeemCode();
    void OnClickNotifications();
    void OnClickBlockedUsers();
    void OnClickDailyReward();
    void OnClickMail();
    void OnClickBlog();
    void OnClickNorvaneId();
    void OnFacebookLoginButtonClicked();
    void OnClickAchievements();
    void OnClickSupport();
    void OnClickTerms();
    void OnClickPrivacy();
    void OnClickDeleteAccount();

    void OnCreated() override;
    void OnFrame() override;
    void OnFirstFrame() override { isStartFuncCalled = true; }
    void MenuShowFunc();

    bool isStartFuncCalled = false;

private:
    void AskToUnlink(const char* account, Callback<> unlink);
    void UnlinkFacebook();

    Ref<Slider> musicSlider, effectsSlider;
    Ref<SceneObject> redeemButton, norvaneButton;
    Ref<SceneObject> norvaneTick, facebookTick; // the account is linked
};
