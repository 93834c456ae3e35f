#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class Sprite;
class Text;
struct TrackUIData_R49;

// Which notes the player wants while the game is away, and when. The server keeps it: a switch turns when its answer has come.
class NotificationSettingPopupManager_R52 : public UIScreen {
    COMPONENT(NotificationSettingPopupManager_R52, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void Back() override;
    void OnEnabled() override;
    void OnAppPause(bool paused) override;

    void OnClickActiveGeneral();
    void OnClickScheduleGeneral() { ChooseSchedule(true); }
    void OnClickLiveGeneral() { ChooseSchedule(false); }
    void OnClickActiveFaction();
    void OnClickActiveFactionFeud();
    void OnClickAutoplaySetting();
    void OnClickSettingOfThePhone();
    void OnClickSettings(); // back to all settings

private:
    void ChooseSchedule(bool isScheduled);
    void Send();
    void Show();
    void OnUpdateStateActiveGeneral();
    void OnUpdateStateActiveFaction();
    void OnUpdateStateActiveFactioFeud();
    void OpenSystemNotification(); // if the system keeps the notes back
    void Leave(const char* button);
    TrackUIData_R49 Describe(const char* interaction) const;
    void Report(const char* object, const char* state = "") const; // it was tapped

    bool isActiveGeneral = false, isSchedule = false, isActiveFaction = false, isActiveFactionFeud = false;
    bool isFactionUnlock = false, isClickActiveButton = false, isActiveVibrate = true;
    Ref<SceneObject> objScheduleAndLive, objNotificationSetting, autoplayRoot;
    List<Ref<SceneObject>> bgLockFaction;
    Ref<Image> imgActiveGeneral, imgScheduleGeneral, imgLiveGeneral, imgActiveFaction, imgActiveFactionFeud, bgActiveGeneral,
        bgInactiveGeneral, ImgLiveFaction, ImgLiveFactionFeud, autoplayToggleImg;
    Ref<Text> txtFactionDec, txtFactionFeudDec;
    Ptr<Sprite> spOnActiveNotification, spOffActiveNotification, spOnScheduleGeneral, spOffScheduleGeneral, spOnLiveFaction,
        spOffLiveFaction;
};
