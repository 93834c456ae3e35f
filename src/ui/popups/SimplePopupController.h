#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "engine/ui/CharacterFilter.h"

#include <optional>

class AudioClip;
class Canvas;
class Image;
class InputField;
class RayCaster;
class Sprite;
class Text;
class Toggle;
class UITweenController;
enum class MenuType : int;

// The one modal popup of the game, and the small panels around it. Popups wait in a queue for each priority; one of a
// higher priority pushes the one on screen back to the head of its queue.
//
//     SimplePopupController::Instance()->ShowPrompt(title, body, Bind(this, &BagScreen::Sell), nullptr);
//
// Texts come localised. Without a popup loader in the scenes there is no instance.
class SimplePopupController : public Component, public CharacterFilter {
    COMPONENT(SimplePopupController, Component)
public:
    ENUM_IN_CLASS(PopupPriority, None = 0, Normal, QuitButton, ServerError, ServerMaintenance)
    ENUM_IN_CLASS(PopupType, Message = 0, Prompt, Input, InputNoCancel, Warning, Maintenance)
    using PopupButtonCallback = Callback<>;
    using PopupToggleCallback = Callback<bool>;

    struct InputFieldConfig {
        int characterLimit = 0; // none
        std::string defaultText;
    };

    struct PopupData {
        PopupType type = PopupType::Message;
        PopupPriority Priority = PopupPriority::Normal;
        std::string Title, Body;
        PopupButtonCallback PositiveCallback, NegativeCallback, CloseCallback;
        PopupToggleCallback ToggleCallback;
        bool ShowClose = false;
        std::string ButtonText, NoButtonText;
        std::optional<InputFieldConfig> primaryInputConfig, secondaryInputConfig;
        bool ShowOKButton = false; // of a warning: in place of Yes and No
        bool useRichText = false;  // the body goes into BodyNewText
        bool isOfFaction = false;  // its answers have pictures of their own
    };

    static Ref<SimplePopupController> Instance();
    static bool HasInstance();

    // ---- Messages with one button. Show tries to raise the popup at once, Queue in a later frame.

    void ShowMessage(const std::string& title, const std::string& body);
    void ShowMessage(const std::string& title, const std::string& body, std::same_as<bool> auto playErrorSound)
    {
        if (playErrorSound) PlayErrorSound();
        ShowMessage(title, body);
    }
    void ShowMessage(const std::string& title, const std::string& body, PopupButtonCallback callback,
        PopupPriority priority = PopupPriority::Normal, bool ignoreBackButton = false, bool useRichText = false);
    void ShowMessage(const std::string& title, const std::string& body, PopupButtonCallback callback, const std::string& buttonText,
        PopupPriority priority = PopupPriority::Normal, bool ignoreBackButton = false, bool showClose = false,
        PopupButtonCallback closeCallback = nullptr, bool useRichText = false);
    void QueueMessage(const std::string& title, const std::string& body);
    void QueueMessage(const std::string& title, const std::string& body, PopupButtonCallback callback,
        PopupPriority priority = PopupPriority::Normal, bool ignoreBackButton = false);
    void QueueMessage(const std::string& title, const std::string& body, PopupButtonCallback callback, const std::string& buttonText,
        PopupPriority priority = PopupPriority::Normal, bool ignoreBackButton = false);
    void ShowMessageWithCallback(const std::string& title, const std::string& body, PopupButtonCallback callback);
    void ShowServerErrorMessage(const std::string& title, const std::string& body, const std::string& errorCode,
        PopupButtonCallback callback = nullptr, const std::string& buttonText = {});
    void ShowMessageAfterTutorial(
        const std::string& title, const std::string& body, bool playErrorSound, PopupButtonCallback callback = nullptr);

    // ---- Questions

    Ptr<PopupData> ShowPrompt(const std::string& title, const std::string& body, PopupButtonCallback yesCallback,
        PopupButtonCallback noCallback, PopupPriority priority = PopupPriority::Normal);
    Ptr<PopupData> ShowPrompt(const std::string& title, const std::string& body, PopupButtonCallback yesCallback,
        PopupButtonCallback noCallback, const std::string& yesButtonText, const std::string& noButtonText,
        PopupPriority priority = PopupPriority::Normal, bool showClose = false, PopupButtonCallback closeCallback = nullptr);
    Ptr<PopupData> ShowPromptFaction(const std::string& title, const std::string& body, PopupButtonCallback yesCallback,
        PopupButtonCallback noCallback, const std::string& yesButtonText, const std::string& noButtonText,
        PopupPriority priority = PopupPriority::Normal);
    void ResetSpritePromptFaction(); // once a faction prompt is answered
    void ShowPromptAfterTutorial(
        const std::string& title, const std::string& body, PopupButtonCallback yesCallback, PopupButtonCallback noCallback);
    void ShowBlockChatPrompt(PopupButtonCallback blockCallback, PopupButtonCallback reportCallback);
    void ShowInput(const std::string& title, PopupButtonCallback callback = nullptr, PopupButtonCallback cancelCallback = nullptr,
        PopupPriority priority = PopupPriority::Normal, const std::string& okText = {}, const std::string& cancelText = {},
        std::optional<InputFieldConfig> primaryInputConfig = {}, std::optional<InputFieldConfig> secondaryInputConfig = {},
        const std::string& defaultText1 = {}, const std::string& defaultText2 = {});
    // Stays up until ClosePopupAfterSetupNameSuccess.
    void ShowInputNoCancel(const std::string& title, PopupButtonCallback callback = nullptr, PopupPriority priority = PopupPriority::Normal,
        const std::string& okText = {}, const std::string& cancelText = {}, std::optional<InputFieldConfig> primaryInputConfig = {},
        std::optional<InputFieldConfig> secondaryInputConfig = {});
    void ShowWarning(const std::string& title, const std::string& body, PopupButtonCallback yesCallback, PopupButtonCallback noCallback,
        PopupToggleCallback toggleCallback, const std::string& yesButtonText = {}, const std::string& noButtonText = {},
        bool onlyShowOKButton = false, bool showClose = false, PopupButtonCallback closeCallback = nullptr);
    void ShowFactionMissionConfirm(
        const std::string& title, const std::string& body, PopupButtonCallback positiveCallback, PopupToggleCallback toggleCallback);

    // ---- Prices. "<val1>" in the message becomes the price. Too little money leads to an offer instead.

    // For texts that name the price themselves, once there is enough money. Nobody says yes before he could have read it.
    Ptr<PopupData> ShowPurchasePrompt(const std::string& title, const std::string& body, PopupButtonCallback confirmCallback,
        const std::string& yesButtonText = {}, const std::string& noButtonText = {});
    void ShowHardCurrencyPurchasePrompt(const std::string& confirmMsg, const std::string& insufficientActionMsg, int64_t cost,
        PopupButtonCallback confirmCallback, bool takeToStore = true, const std::string& confirmTitle = {});
    void ShowHardCurrencyPurchasePromptV2(const std::string& confirmMsg, int64_t cost, PopupButtonCallback confirmCallback, int64_t balance,
        const std::string& confirmTitle = {});
    void ShowSoftCurrencyPurchasePrompt(const std::string& confirmMsg, const std::string& insufficientString, int64_t cost,
        PopupButtonCallback confirmCallback, bool takeToStore = true, const std::string& confirmTitle = {},
        const std::string& insufficientTitle = {});
    void ShowNotEnoughSoftCurrency();
    void ShowNotEnoughSoftCurrency(const std::string& message, int cost, bool takeToBank = true, const std::string& title = {});
    void ShowNotEnoughSoftCurrencyLong(const std::string& message, int64_t cost, bool takeToBank = true, const std::string& title = {});
    void ShowNotEnoughMomentCoinLong(
        const std::string& currency, const std::string& message, int64_t cost, bool takeToBank = true, const std::string& title = {});

    // ---- The popup on screen

    bool RemovePopup(const Ptr<PopupData>& data); // false when it is neither shown nor waiting
    void ShowSyncDataPopup(const std::string& title, const std::string& desc);
    void HideSyncDataPopup();
    void OnClickYes(); // OK, too
    void OnClickNo();
    void OnClickClose();
    void OnInputSubmit() { OnClickYes(); }
    std::string GetInputValue() const;
    std::string GetSecondaryInputValue() const;
    void UpdateInputNameWarning(const std::string& warning, const std::string& alternateName = {});
    void ClosePopupAfterSetupNameSuccess();
    void LockOKButton(bool isLocked, MenuType menuToLock);
    void UpdateContent(const std::string& title, const std::string& description, bool useRichText = false);
    void ResetBodyText(bool useRichText = false);
    void RemoveTutorialObjects();
    void ProcessBackButton();
    const Ptr<PopupData>& currentPopupData() const { return mCurrentPopupData; } // also after it has closed
    PopupPriority GetPopupPriority() const { return mCurrentPriority; }          // None when no popup is up
    bool IsShowing() const { return checkPanelIsShowing; }
    bool IsActive() const;

    // ---- Side panels

    void ShowReconnectPopup(const std::string& title, const std::string& desc, int timerSec, bool countdown,
        PopupButtonCallback buttonCallback, const std::string& buttonText = {}, bool isFactionBoss = true);
    void OnCloseReconnectPopup(PopupButtonCallback callback);
    void OnCloseReconnectPopup() { OnCloseReconnectPopup(nullptr); }
    void OnClickedReconnectGreenButton();

    // `loginType`: SQServer's; 1 is Facebook.
    void ShowConnectReward(PopupButtonCallback callback, int loginType = 1);
    void ShowOptInNotiReward(PopupButtonCallback callback);
    void OnCloseConnectReward();

    void ShowContext(Vector3 position, const std::string& nameButton0, const std::string& nameButton1, PopupButtonCallback button0Callback,
        PopupButtonCallback button1Callback, bool button0Disabled = false, bool button1Disabled = false);
    void OnContextButton0();
    void OnContextButton1();
    void OnContextCloseClicked();

    struct NewButtonContext {
        ENUM_IN_CLASS(ButtonColor, Black = 0, Blue, Gold, Green, Red, Grey, Orange, White, TipText)
        std::string Title;
        Callback<> OnClickCallback;
        ButtonColor BtnColor = ButtonColor::Black;
    };
    void ShowNewContext(Vector3 position, const List<NewButtonContext>& entries, bool isChangeToolTip = false);
    Ref<SceneObject> ShowNewContext(Vector3 position, const Ref<SceneObject>& prefab, bool isChangeToolTip = false);
    void SetContextClickedIndex(int index);
    void OnNewContextCommonClick();
    void OnNewContextCloseClicked();
    void OnContextTweenFinish();

    // A short text at a screen point that goes after so many seconds.
    void ShowNotice(Vector3 position, const std::string& notice, float time);
    void ShowNoticeManualPosSet(Vector3 position, const std::string& notice, float time, float localX, float localY = 0);

    void ShowTosText(const std::string& text);
    void HideTosText();
    void SetActiveNorveLink();
    void OnClickNorvaneTos();
    void OnClickNorvnePrivacy();

    char16_t FilterCharacter(const std::string& text, int position, char16_t added) override; // no emoji in names

    void ForceStart(); // the set-up; only the first call does anything
    void OnCreated() override { ForceStart(); }
    void OnFrame() override;
    void OnAfterAnimation() override;
    void OnDestroyed() override;

    // ---- Parts of the template

    Ref<UITweenController> ShowTween, HideTween, ShowNoticeTween, HideNoticeTween, ShowConnectRewardTween, HideConnectRewardTween;
    Ref<Transform> ContextMenu;
    Ref<UITweenController> ShowContextTween, HideContextTween;
    Ref<Text> Context0Label, Context1Label;
    Ref<Text> Title, Body, BodyNewText; // the last one for rich text
    Ref<::InputField> InputField, SecondaryInputField;
    Ref<Text> YesButtonLabel, NoButtonLabel, OkButtonLabel;
    Ref<Transform> YesButton, NoButton, OkButton, Input, CloseButton;
    Ref<SceneObject> panel;
    Ref<Text> SimpleNotice;
    Ref<SceneObject> WarningBG, connectRewards;
    Ref<Text> NameInputText, InputField_DefaultText2;
    Ref<SceneObject> NameInputPlaceHolderText, ObjBGArrow, ObjBGArrowTop, TogglePanel;
    Ref<Toggle> ToggleButton;
    Ref<SceneObject> CellPanel_Root;
    Ref<Canvas> thisCanvas;
    Ptr<Sprite> buttonNoIcon, buttonYesIcon, resetButtonNoIcon, resetButtonYesIcon;
    Ref<SceneObject> warningObject, objNorvnePrivacy, objNorvneNorvaneTos;
    Ref<Text> txtWarning;
    Ref<Text> reconnectTitle, reconnectDesc, connectingText, reconnectTimer;
    Ref<UITweenController> showReconnectTween, hideReconnectTween;
    std::string termsOfServiceUrl, privacyUrl;
    float simpleNoticeWidth = 400, simpleNoticeHeight = 120; // screen pixels
    Ref<Transform> NewContextMenu, NewContext_Root;
    Ref<UITweenController> ShowNewContextTween, HideNewContextTween;
    List<Ref<SceneObject>> ButtonSource; // by ButtonColor
    Ref<Text> tosText;
    Ptr<AudioClip> UIErrorSound;
    Ref<Text> rewardDesc, rewardValue;
    Ref<Image> rewardIcon;

    PopupPriority mCurrentPriority = PopupPriority::None;
    bool checkPanelIsShowing = false; // set for half a second after a message was raised, to check that nothing hid it
    bool isInputLocked = false;       // only this canvas can be touched
    bool isShowSyncDataPopup = false;
    bool isStartFuncCalled = false;

private:
    void PlayErrorSound();
    enum class RaiseWhen { Now, Later };
    enum class BackKey { Answers, Ignored };
    Ptr<PopupData> Enqueue(const Ptr<PopupData>& data, RaiseWhen when = RaiseWhen::Now, BackKey backKey = BackKey::Answers);
    Routine ShowAfterTutorial(Ptr<PopupData> data, bool playErrorSound);

    void RaisePopUp();
    void LayOut(const PopupData& data);
    void LayOutButtons(const PopupData& data);
    void LayOutFields(const PopupData& data);
    void LayOutToggle(const PopupData& data);
    void SetUpField(const Ref<::InputField>& field, const std::optional<InputFieldConfig>& config);
    void ShowBody(const std::string& text, bool useRichText);
    Routine FocusField();
    void PlayModal(const Ref<UITweenController>& tween, Callback<> done);
    void Answer(PopupButtonCallback& answer);
    void ClosePopup();
    void HideTweenCompleteCallback();
    void ForgetSyncPopup();
    void LetButtonsBePressed(bool asShown);
    void InputLockExceptThis(bool lock);
    void CountDownMaintenance();
    void CheckEnterKey();

    void CountDownReconnect();
    void ShowReward(const std::string& text, const std::string& amount, const std::string& itemId, const PopupButtonCallback& callback);
    void OnRewardHidden();
    void OpenNewContext(Vector3 position, bool isChangeToolTip);
    Routine KeepNewContextOnScreen();
    void CloseNewContext();
    void CloseNewContextAndRun();
    Routine HideNoticeLater(float seconds);

    List<Ptr<PopupData>> mPopUpDataQueues[5]; // by priority
    Ptr<PopupData> mCurrentPopupData, m_syncPopup;
    PopupButtonCallback mYesCallback, mNoCallback, mCloseCallback; // of the popup on screen
    PopupButtonCallback mCallback;                                 // the chosen one; runs once the popup is gone
    bool mIsModalTweening = false;
    bool m_isClosing = false; // answered; what comes now waits until the popup is gone
    bool m_showsReward = false;
    int mRaisePopup = 0; // popups that were queued to be raised in a later frame
    double showStartTime = 0;
    bool shouldCountDown = false; // to the end of a maintenance
    int countDownTime = 0;
    bool mIsOKButtonLocked = false;
    MenuType lockedMenu = MenuType(0);
    List<Ref<RayCaster>> disabledRaycasters; // while this canvas has the input for itself
    bool wasInputFieldFocused = false, wasSecondaryInputFieldFocused = false;
    bool _IsSliding = false; // above the keyboard

    bool _showingReconnectPopup = false, _reconnectCountdown = false;
    PopupButtonCallback m_reconnectCallback;
    int _reconnectExpiredTime = -1; // seconds of real time
    PopupButtonCallback mContext0Callback, mContext1Callback;
    List<Callback<>> contextActions;
    Callback<> postTweenContextAction;
    int clickedContextIndex = -1;
    RoutineHandle NoticeCoroutine;
};

// Tells tutorials that a popup has closed over the home screen.
struct SimplePopupEvent {
    static Event<> onSimplePopupClose;
};
