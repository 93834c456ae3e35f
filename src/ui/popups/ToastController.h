#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

class AudioSource;
class Button;
class Canvas;
class CanvasGroup;
class Font;
class Text;
class UIButtonScale;
class UITweenController;

ENUM(R26_ToastType, Actionable = 0, Informational, Progress, ActionableWithCenterDesc)
ENUM(R26_ProgressToastType, DailyMission = 0, RBE, PVP, Undefined, NewbieTorvoQuest, LeagueDailyMission, LeagueObjective, GroupFactionQuest)
ENUM(R44_SubProgressType, None = 0, Incomplete, Complete)

// Small banners that come, stay for a while and go, one at a time, from a sorted queue.
//
//     ToastController::ShowInformationalToast(ZQXLocalization::Get("!!ITEM_SOLD"));
class ToastController : public Component {
    COMPONENT(ToastController, Component)
public:
    ENUM_IN_CLASS(BackgroundSpriteType, Normal = 0, FactionBossInvitation)

    // Widths of the text, with and without room for more beside it.
    static constexpr float TEXT_WIDTH_FOR_LEFT_ALIGNMENT = 525, TEXT_WIDTH_FOR_CENTER_ALIGNMENT = 665;

    struct QueueItem {
        std::string configName; // of a R26_ToastType
        std::string simpleTextMessage;
        std::string onClickDeepLinkUri; // followed on a tap
        int playerLastProgress = 0;
        int playerCurrentProgress = 0;
        int progressRequirement = 0;
        std::string progressIcon;
        std::string missionID;
        std::string rbeID;
        R26_ProgressToastType progressToastType = R26_ProgressToastType::DailyMission;
        float duration = -1; // the least time that an ActionableWithCenterDesc toast stays
        R44_SubProgressType subProgress = R44_SubProgressType::None;
        bool isFactionToast = false;
        bool useDynamicFontForDescription = false;
        BackgroundSpriteType backgroundSpriteType = BackgroundSpriteType::Normal;
        Image::Type backgroundImageType = Image::Type::Sliced;
    };

    struct Config { // a layout
        RECORD(Config)
        std::string id;
        Ptr<Sprite> icon;
        float iconScale = 1;
        std::string titleTextRef, descTextRef, descTextMultiRef;
        Color color;
        R26_ToastType r26ToastType = R26_ToastType::Actionable;
    };

    static Ref<ToastController> Instance();
    static bool HasInstance();

    // Without a toast controller these do nothing.
    static void ShowInformationalToast(const std::string& text);
    static void ShowActionableToast(const std::string& text, const std::string& onClickDeepLinkUri = {});
    static void ShowProgressToast(R26_ProgressToastType progressToastType, const Value& data);
    static void ShowAllianceHelpReceived();
    static void ShowRosterLockFC();
    static void ShowInjuredWrestler();
    static void ShowItemReceived() {}
    static void CheckShowSpecialToastTermOfUse();

    // `focreNotGTT`: also an unfinished faction toast is not held back.
    void Show(const Ptr<QueueItem>& item, bool focreNotGTT = false);
    void Show(const Ptr<QueueItem>& item, float autoDismisTime);
    void Stop(const std::string& configName = {});
    void R25_HideMessage(const std::string& configName = {});
    bool IsShowing() const;
    bool IsTermOfUseToast() const;
    void OnClickToast();
    void OnClickSkipAll();
    void ShowBtnSkipAll() {}

    void OnSwipe(); // up, anywhere

    void OnCreated() override { OnEnabled(); }
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnFrame() override;

    bool block = false; // holds toasts back
    static inline bool IsSnooze = false;

    // Parts of the template
    List<Config> configs;
    Ref<Text> description;
    float idleDelay = 1.5f, idleDelayForMission = 2;
    Ref<UITweenController> showTween, hideTween;
    Ref<Canvas> thisCanvas;
    Ref<::Button> Button;
    Ref<UIButtonScale> ToastButtonScale;
    Ref<Image> background, subBackground, backgroundGradient, subBackgroundGradient, progressIcon, progressFillImage;
    Ref<Text> progressText;
    Ref<CanvasGroup> progressSubRoot;
    Ref<SceneObject> tapToViewText;
    Color actionableColor, actionableGradientColor, informationalColor, informationalGradientColor, progressColor, progressGradientColor,
        defaultColor, defaultGradientColor;
    Ref<AudioSource> tapOnToastSFX, fillProgressToastSFX, fillProgressToastFullSFX;
    Ptr<Sprite> dailyMissionProgressIcon, pvpProgressIcon, rbeProgressIcon, subBackgroundActionableGradient,
        subBackgroundInformationalGradient;
    List<Ptr<Sprite>> backgroundSpriteArr; // by BackgroundSpriteType
    Ref<SceneObject> plainFace;            // lies on the first of these; the others are pictures to be seen
    Ptr<Font> dynamicFont, fatItalicStaticFont;
    Ref<SceneObject> btnSkipAll;

private:
    enum class ShowState { None, Showing, Idle, Hiding };

    bool CanShow();
    Routine ShowAll();
    Routine ShowCurrent(Ptr<QueueItem> item);
    Routine StopLater(float seconds);
    void ApplyConfig(const QueueItem& item);
    void LayOut(R26_ToastType type, const QueueItem& item);
    void Colour(const Color& color, const Color& gradient, const Ptr<Sprite>& gradientPicture);
    void PlaceText(bool leavesRoom); // for what stands beside it
    Routine Advance(Ptr<QueueItem> item);
    Routine CountUp(Ptr<QueueItem> item);
    float GetDisplayTime(const QueueItem& item) const;
    void Dismiss();

    static inline List<Ptr<QueueItem>> mGTTQueues; // unfinished faction toasts, released one at a time
    static inline float _gtTimer = 0;              // seconds until the next

    List<Ptr<QueueItem>> mShowQueues;
    RoutineHandle mPlayingRout, m_progress;
    ShowState mPlayingState = ShowState::None;
    Ptr<QueueItem> mPlayingCurrent;
    bool mFtueChecked = false; // the first steps of a new player are over
};
