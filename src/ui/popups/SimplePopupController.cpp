#include "ui/popups/SimplePopupController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/session/BattleIdlePopupScreen_R50.h"
#include "core/IgnoreButtonInput.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/ScreenKeyboard.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "store/screen/StorePackOfferPopup.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupLoader.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

Event<> SimplePopupEvent::onSimplePopupClose;

DESCRIBE(SimplePopupController)
{
    FIELDS(ShowTween, HideTween, ShowNoticeTween, HideNoticeTween, ShowConnectRewardTween, HideConnectRewardTween, ContextMenu,
        ShowContextTween, HideContextTween, Context0Label, Context1Label, Title, Body, BodyNewText, InputField, SecondaryInputField,
        YesButtonLabel, NoButtonLabel, OkButtonLabel, YesButton, NoButton, OkButton, Input, CloseButton, panel, SimpleNotice, WarningBG,
        connectRewards)
    FIELDS(NameInputText, InputField_DefaultText2, NameInputPlaceHolderText, ObjBGArrow, ObjBGArrowTop, TogglePanel, ToggleButton,
        CellPanel_Root, thisCanvas, warningObject, objNorvnePrivacy, objNorvneNorvaneTos, txtWarning, reconnectTitle, reconnectDesc,
        connectingText, reconnectTimer, showReconnectTween, hideReconnectTween)
    FIELDS(termsOfServiceUrl, privacyUrl, simpleNoticeWidth, simpleNoticeHeight, NewContextMenu, NewContext_Root, ShowNewContextTween,
        HideNewContextTween, ButtonSource, tosText, rewardDesc, rewardValue, rewardIcon)
    OPTIONAL_FIELDS(buttonNoIcon, buttonYesIcon, resetButtonNoIcon, resetButtonYesIcon, UIErrorSound)
    BUTTONS(OnClickYes, OnClickNo, OnClickClose, OnClickedReconnectGreenButton, OnCloseConnectReward, OnContextButton0, OnContextButton1,
        OnContextCloseClicked, OnNewContextCommonClick, OnNewContextCloseClicked, OnClickNorvaneTos, OnClickNorvnePrivacy)
}

static std::string TextOr(const std::string& text, std::string_view key) { return text.empty() ? ZQXLocalization::Get(key) : text; }

static bool IsSeen(const Ref<Transform>& part) { return part && part->GetObject().IsActive(); }

// ---- Life

Ref<SimplePopupController> SimplePopupController::Instance()
{
    const Ref<SimplePopupLoader>& loader = SimplePopupLoader::Instance();
    return loader ? loader->SimplePopupController() : nullptr;
}

bool SimplePopupController::HasInstance() { return bool(Instance()); }

void SimplePopupController::ForceStart()
{
    if (std::exchange(isStartFuncCalled, true)) return;
    for (const Ref<::InputField>& field : {InputField, SecondaryInputField})
        if (field) field->AddFilter(this);
    if (InputField)
        InputField->changed += Bind(this, [](SimplePopupController& self, const std::string&) { Switch(self.warningObject, false); });
}

void SimplePopupController::OnDestroyed()
{
    if (isInputLocked) InputLockExceptThis(false);
    BackButtonManager::StopListening(Bind(this, &SimplePopupController::ProcessBackButton));
}

char16_t SimplePopupController::FilterCharacter(const std::string&, int, char16_t added)
{
    const bool isSurrogate = added >= 0xD800 && added <= 0xDFFF; // half of an emoji
    return isSurrogate ? 0 : added;
}

bool SimplePopupController::IsActive() const { return panel && panel->IsActive(); }

// ---- Messages

void SimplePopupController::PlayErrorSound() { ::PlayErrorSound(); }

Ptr<SimplePopupController::PopupData> SimplePopupController::Enqueue(const Ptr<PopupData>& data, RaiseWhen when, BackKey backKey)
{
    if (data->Priority == PopupPriority::ServerMaintenance && data->type == PopupType::Message) {
        // The body is the end of the maintenance. Where it is no time it is shown as it came.
        shouldCountDown = TryParseNumber(data->Body, countDownTime);
        if (shouldCountDown) data->Body.clear();
    }
    mPopUpDataQueues[int(data->Priority)].Add(data);
    if (backKey == BackKey::Answers) BackButtonManager::Listen(Bind(this, &SimplePopupController::ProcessBackButton));
    if (when == RaiseWhen::Now) RaisePopUp();
    else ++mRaisePopup;
    return data;
}

void SimplePopupController::ShowMessage(const std::string& title, const std::string& body) { ShowMessage(title, body, nullptr); }

void SimplePopupController::ShowMessage(const std::string& title, const std::string& body, PopupButtonCallback callback,
    PopupPriority priority, bool ignoreBackButton, bool useRichText)
{
    ShowMessage(
        title, body, std::move(callback), ZQXLocalization::Get("!!BUTTON_OK"), priority, ignoreBackButton, false, nullptr, useRichText);
}

void SimplePopupController::ShowMessage(const std::string& title, const std::string& body, PopupButtonCallback callback,
    const std::string& buttonText, PopupPriority priority, bool ignoreBackButton, bool showClose, PopupButtonCallback closeCallback,
    bool useRichText)
{
    const PopupData message{.Priority = priority,
        .Title = title,
        .Body = body,
        .PositiveCallback = callback,
        .CloseCallback = closeCallback,
        .ShowClose = showClose,
        .ButtonText = buttonText,
        .useRichText = useRichText};
    Enqueue(New<PopupData>(message), RaiseWhen::Now, ignoreBackButton ? BackKey::Ignored : BackKey::Answers);
}

void SimplePopupController::QueueMessage(const std::string& title, const std::string& body) { QueueMessage(title, body, nullptr); }

void SimplePopupController::QueueMessage(
    const std::string& title, const std::string& body, PopupButtonCallback callback, PopupPriority priority, bool ignoreBackButton)
{
    QueueMessage(title, body, std::move(callback), ZQXLocalization::Get("!!BUTTON_OK"), priority, ignoreBackButton);
}

void SimplePopupController::QueueMessage(const std::string& title, const std::string& body, PopupButtonCallback callback,
    const std::string& buttonText, PopupPriority priority, bool ignoreBackButton)
{
    const PopupData message{.Priority = priority, .Title = title, .Body = body, .PositiveCallback = callback, .ButtonText = buttonText};
    Enqueue(New<PopupData>(message), RaiseWhen::Later, ignoreBackButton ? BackKey::Ignored : BackKey::Answers);
}

void SimplePopupController::ShowMessageWithCallback(const std::string& title, const std::string& body, PopupButtonCallback callback)
{
    ShowMessage(title, body, callback, ZQXLocalization::Get("!!BUTTON_OK"), PopupPriority::Normal, false, false, callback);
}

void SimplePopupController::ShowServerErrorMessage(
    const std::string& title, const std::string& body, const std::string&, PopupButtonCallback callback, const std::string& buttonText)
{
    ShowMessage(title, body, std::move(callback), TextOr(buttonText, "!!BUTTON_RETURN"), PopupPriority::ServerError);
}

Routine SimplePopupController::ShowAfterTutorial(Ptr<PopupData> data, bool playErrorSound)
{
    while (TutorialController::IsTeaching()) co_await NextFrame();
    if (playErrorSound) PlayErrorSound();
    Enqueue(data);
}

void SimplePopupController::ShowMessageAfterTutorial(
    const std::string& title, const std::string& body, bool playErrorSound, PopupButtonCallback callback)
{
    const PopupData message{.Title = title, .Body = body, .PositiveCallback = callback, .ButtonText = ZQXLocalization::Get("!!BUTTON_OK")};
    StartRoutine(ShowAfterTutorial(New<PopupData>(message), playErrorSound));
}

// ---- Questions

Ptr<SimplePopupController::PopupData> SimplePopupController::ShowPrompt(const std::string& title, const std::string& body,
    PopupButtonCallback yesCallback, PopupButtonCallback noCallback, PopupPriority priority)
{
    return ShowPrompt(
        title, body, std::move(yesCallback), std::move(noCallback), ZQXLocalization::Get("!!YES"), ZQXLocalization::Get("!!NO"), priority);
}

Ptr<SimplePopupController::PopupData> SimplePopupController::ShowPrompt(const std::string& title, const std::string& body,
    PopupButtonCallback yesCallback, PopupButtonCallback noCallback, const std::string& yesButtonText, const std::string& noButtonText,
    PopupPriority priority, bool showClose, PopupButtonCallback closeCallback)
{
    return Enqueue(New<PopupData>(PopupData{.type = PopupType::Prompt,
        .Priority = priority,
        .Title = title,
        .Body = body,
        .PositiveCallback = yesCallback,
        .NegativeCallback = noCallback,
        .CloseCallback = closeCallback,
        .ShowClose = showClose,
        .ButtonText = yesButtonText,
        .NoButtonText = noButtonText}));
}

static constexpr float kHeightOfFactionsYes = 0.64f / 0.7f; // beside its neighbour

static void SetPicture(const Ref<Transform>& button, const Ptr<Sprite>& sprite)
{
    if (const Ref<Image> image = button ? button->GetComponent<Image>() : nullptr; image && sprite) image->SetSprite(sprite);
}

Ptr<SimplePopupController::PopupData> SimplePopupController::ShowPromptFaction(const std::string& title, const std::string& body,
    PopupButtonCallback yesCallback, PopupButtonCallback noCallback, const std::string& yesButtonText, const std::string& noButtonText,
    PopupPriority priority)
{
    const PopupData prompt{.type = PopupType::Prompt,
        .Priority = priority,
        .Title = title,
        .Body = body,
        .PositiveCallback = yesCallback,
        .NegativeCallback = noCallback,
        .ButtonText = yesButtonText,
        .NoButtonText = noButtonText,
        .isOfFaction = true};
    return Enqueue(New<PopupData>(prompt));
}

void SimplePopupController::ResetSpritePromptFaction()
{
    SetPicture(YesButton, resetButtonYesIcon);
    SetPicture(NoButton, resetButtonNoIcon);
    if (YesButton) YesButton->SetLocalScale({1, 1, 1});
}

void SimplePopupController::ShowPromptAfterTutorial(
    const std::string& title, const std::string& body, PopupButtonCallback yesCallback, PopupButtonCallback noCallback)
{
    const PopupData prompt{.type = PopupType::Prompt,
        .Title = title,
        .Body = body,
        .PositiveCallback = yesCallback,
        .NegativeCallback = noCallback,
        .ButtonText = ZQXLocalization::Get("!!YES"),
        .NoButtonText = ZQXLocalization::Get("!!NO")};
    StartRoutine(ShowAfterTutorial(New<PopupData>(prompt), false));
}

void SimplePopupController::ShowBlockChatPrompt(PopupButtonCallback blockCallback, PopupButtonCallback reportCallback)
{
    ShowPrompt("", "", std::move(blockCallback), std::move(reportCallback), ZQXLocalization::Get("!!BLOCK"),
        ZQXLocalization::Get("!!REPORT"), PopupPriority::Normal, true);
}

void SimplePopupController::ShowInput(const std::string& title, PopupButtonCallback callback, PopupButtonCallback cancelCallback,
    PopupPriority priority, const std::string& okText, const std::string& cancelText, std::optional<InputFieldConfig> primaryInputConfig,
    std::optional<InputFieldConfig> secondaryInputConfig, const std::string& defaultText1, const std::string& defaultText2)
{
    Enqueue(New<PopupData>(PopupData{.type = PopupType::Input,
        .Priority = priority,
        .Title = title,
        .PositiveCallback = callback,
        .NegativeCallback = cancelCallback,
        .ButtonText = TextOr(okText, "!!BUTTON_OK"),
        .NoButtonText = TextOr(cancelText, "!!BUTTON_CANCEL"),
        .primaryInputConfig = primaryInputConfig,
        .secondaryInputConfig = secondaryInputConfig}));
    Write(NameInputText, TextOr(defaultText1, "!!ENTER_TEXT"));
    Write(InputField_DefaultText2, TextOr(defaultText2, "!!ENTER_TEXT"));
}

void SimplePopupController::ShowInputNoCancel(const std::string& title, PopupButtonCallback callback, PopupPriority priority,
    const std::string& okText, const std::string& cancelText, std::optional<InputFieldConfig> primaryInputConfig,
    std::optional<InputFieldConfig> secondaryInputConfig)
{
    Write(NameInputText, ZQXLocalization::Get("!!ENTER_TEXT"));
    Write(InputField_DefaultText2, ZQXLocalization::Get("!!ENTER_TEXT"));
    const PopupData input{.type = PopupType::InputNoCancel,
        .Priority = priority,
        .Title = title,
        .PositiveCallback = callback,
        .ButtonText = TextOr(okText, "!!BUTTON_OK"),
        .NoButtonText = TextOr(cancelText, "!!BUTTON_CANCEL"),
        .primaryInputConfig = primaryInputConfig,
        .secondaryInputConfig = secondaryInputConfig};
    Enqueue(New<PopupData>(input), RaiseWhen::Now, BackKey::Ignored);
}

void SimplePopupController::ShowWarning(const std::string& title, const std::string& body, PopupButtonCallback yesCallback,
    PopupButtonCallback noCallback, PopupToggleCallback toggleCallback, const std::string& yesButtonText, const std::string& noButtonText,
    bool onlyShowOKButton, bool showClose, PopupButtonCallback closeCallback)
{
    Enqueue(New<PopupData>(PopupData{.type = PopupType::Warning,
        .Title = title,
        .Body = body,
        .PositiveCallback = yesCallback,
        .NegativeCallback = noCallback,
        .CloseCallback = closeCallback,
        .ToggleCallback = toggleCallback,
        .ShowClose = showClose,
        .ButtonText = TextOr(yesButtonText, "!!CONTINUE"),
        .NoButtonText = TextOr(noButtonText, "!!BUTTON_CANCEL"),
        .ShowOKButton = onlyShowOKButton}));
}

void SimplePopupController::ShowFactionMissionConfirm(
    const std::string& title, const std::string& body, PopupButtonCallback positiveCallback, PopupToggleCallback toggleCallback)
{
    ShowWarning(title, body, std::move(positiveCallback), nullptr, std::move(toggleCallback));
}

// ---- Prices

static std::string WithPrice(const std::string& message, int64_t cost, int64_t balance, std::string_view currencyKey)
{
    const std::string currency = " " + ZQXLocalization::Get(currencyKey);
    return ReplaceAll(message, "<val1>", ZQXLocalization::GetFormattedNumber(cost) + currency) + "\n\n" +
           ZQXLocalization::Get("!!YOU_HAVE") + ": " + ZQXLocalization::GetFormattedNumber(balance) + currency;
}

Ptr<SimplePopupController::PopupData> SimplePopupController::ShowPurchasePrompt(const std::string& title, const std::string& body,
    PopupButtonCallback confirmCallback, const std::string& yesButtonText, const std::string& noButtonText)
{
    const Ptr<PopupData> question =
        ShowPrompt(title, body, std::move(confirmCallback), nullptr, TextOr(yesButtonText, "!!YES"), TextOr(noButtonText, "!!NO"));
    ReadingPause::BeginForAll();
    return question;
}

void SimplePopupController::ShowHardCurrencyPurchasePrompt(const std::string& confirmMsg, const std::string&, int64_t cost,
    PopupButtonCallback confirmCallback, bool, const std::string& confirmTitle)
{
    const int64_t balance = PlayerInfoScript::Resources().HardCurrency();
    if (balance >= cost) ShowHardCurrencyPurchasePromptV2(confirmMsg, cost, std::move(confirmCallback), balance, confirmTitle);
    else StorePackOfferPopup::ShowCashPackOffer(cost - balance, std::move(confirmCallback), nullptr);
}

void SimplePopupController::ShowHardCurrencyPurchasePromptV2(
    const std::string& confirmMsg, int64_t cost, PopupButtonCallback confirmCallback, int64_t balance, const std::string& confirmTitle)
{
    ShowPurchasePrompt(confirmTitle, WithPrice(confirmMsg, cost, balance, "!!CURRENCY_HARD"), std::move(confirmCallback));
}

void SimplePopupController::ShowSoftCurrencyPurchasePrompt(const std::string& confirmMsg, const std::string& insufficientString,
    int64_t cost, PopupButtonCallback confirmCallback, bool takeToStore, const std::string& confirmTitle,
    const std::string& insufficientTitle)
{
    const int64_t balance = PlayerInfoScript::Resources().SoftCurrency();
    if (balance < cost) return ShowNotEnoughSoftCurrencyLong(insufficientString, cost, takeToStore, insufficientTitle);
    ShowPurchasePrompt(confirmTitle, WithPrice(confirmMsg, cost, balance, "!!CURRENCY_SOFT"), std::move(confirmCallback));
}

static void OfferMore(const ScreenInfo& info)
{
    PlayErrorSound();
    UIManager::Instance()->QueuePush("frontEnd_ContextualUpsell_Popup_r45", New<ScreenInfo>(info), /*showOnTop=*/true);
}

void SimplePopupController::ShowNotEnoughSoftCurrency() { ShowNotEnoughSoftCurrencyLong("", 0); }

void SimplePopupController::ShowNotEnoughSoftCurrency(const std::string& message, int cost, bool takeToBank, const std::string& title)
{
    ShowNotEnoughSoftCurrencyLong(message, cost, takeToBank, title);
}

void SimplePopupController::ShowNotEnoughSoftCurrencyLong(const std::string&, int64_t, bool, const std::string&)
{
    OfferMore({{"Currency", std::string("SoftCurrency")}});
}

void SimplePopupController::ShowNotEnoughMomentCoinLong(const std::string& currency, const std::string&, int64_t, bool, const std::string&)
{
    OfferMore({{"Currency", currency}, {"moment_coin", true}});
}

// ---- Raising

void SimplePopupController::RaisePopUp()
{
    if (m_isClosing) return; // when the answered popup is gone, the next one is raised
    Switch(CellPanel_Root, false);
    Ptr<PopupData> next;
    for (int priority = int(PopupPriority::ServerMaintenance); !next && priority > int(mCurrentPriority); --priority) {
        List<Ptr<PopupData>>& waiting = mPopUpDataQueues[priority];
        if (waiting.empty()) continue;
        next = waiting.front();
        waiting.RemoveAt(0);
    }
    if (!next) {
        BackButtonManager::StopListening(Bind(this, &SimplePopupController::ProcessBackButton));
        return;
    }
    if (mCurrentPriority != PopupPriority::None) mPopUpDataQueues[int(mCurrentPriority)].Insert(0, mCurrentPopupData);
    mCurrentPopupData = next;
    mCurrentPriority = next->Priority;
    LayOut(*next);
    // One that is closing already answers with what the player has pressed.
    if (_showingReconnectPopup && !(hideReconnectTween && hideReconnectTween->AnyTweenPlaying())) OnCloseReconnectPopup();
    if (isShowSyncDataPopup && next != m_syncPopup) ForgetSyncPopup();
}

static bool AsksForText(const SimplePopupController::PopupData& data)
{
    return data.type == SimplePopupController::PopupType::Input || data.type == SimplePopupController::PopupType::InputNoCancel;
}

void SimplePopupController::LayOut(const PopupData& data)
{
    const PopupType type = data.type;
    if (type > PopupType::Warning) throw std::out_of_range("Invalid PopupType!");
    if (!AsksForText(data)) InputLockExceptThis(true);

    Write(Title, data.Title);
    ShowBody(data.Body, data.useRichText);
    if (AsksForText(data)) Switch(Body, false);
    Switch(WarningBG, type == PopupType::Warning);
    LayOutButtons(data);
    LayOutFields(data);
    LayOutToggle(data);

    if (type == PopupType::Message) {
        showStartTime = Clock::Game();
        checkPanelIsShowing = true;
    }
    LetButtonsBePressed(true);
    ReadingPause::Begin();
    PlayModal(ShowTween, Bind(this, [](SimplePopupController& self) { self.mIsModalTweening = false; }));
    if (type == PopupType::InputNoCancel) StartRoutine(FocusField());
}

void SimplePopupController::LayOutButtons(const PopupData& data)
{
    const bool cannotBeRefused = data.type == PopupType::Message || data.type == PopupType::InputNoCancel;
    const bool hasOneButton = cannotBeRefused || (data.type == PopupType::Warning && data.ShowOKButton);
    const bool isSyncPopup = isShowSyncDataPopup && &data == m_syncPopup.get(); // has no button at all

    mYesCallback = data.PositiveCallback;
    mNoCallback = cannotBeRefused ? nullptr : data.NegativeCallback;
    mCloseCallback = AsksForText(data) ? nullptr : data.CloseCallback;
    if (hasOneButton) Write(OkButtonLabel, data.ButtonText);
    else {
        Write(YesButtonLabel, data.ButtonText);
        Write(NoButtonLabel, data.NoButtonText);
    }
    ResetSpritePromptFaction();
    if (data.isOfFaction) {
        SetPicture(YesButton, buttonYesIcon);
        SetPicture(NoButton, buttonNoIcon);
        if (YesButton) YesButton->SetLocalScale({1, kHeightOfFactionsYes, 1});
    }
    Switch(OkButton, hasOneButton && !isSyncPopup);
    Switch(YesButton, !hasOneButton);
    Switch(NoButton, !hasOneButton);
    Switch(CloseButton, data.ShowClose && !AsksForText(data));
}

void SimplePopupController::LayOutFields(const PopupData& data)
{
    const bool hasSecondField = data.type == PopupType::Input && data.secondaryInputConfig;
    Switch(Input, AsksForText(data));
    Switch(warningObject, false);
    Switch(SecondaryInputField, hasSecondField);
    if (AsksForText(data)) SetUpField(InputField, data.primaryInputConfig);
    if (hasSecondField) SetUpField(SecondaryInputField, data.secondaryInputConfig);
    if (!InputField) return;
    InputField->submitted.Clear();
    if (data.type == PopupType::Input && !hasSecondField)
        InputField->submitted += Bind(this, [](SimplePopupController& self, const std::string&) { self.OnInputSubmit(); });
}

void SimplePopupController::LayOutToggle(const PopupData& data)
{
    Switch(TogglePanel, data.type == PopupType::Warning);
    if (data.type != PopupType::Warning || !ToggleButton) return;
    ToggleButton->changed.Clear();
    ToggleButton->SetOn(false);
    ToggleButton->changed += [changed = data.ToggleCallback](bool isOn) { changed(isOn); };
}

void SimplePopupController::SetUpField(const Ref<::InputField>& field, const std::optional<InputFieldConfig>& config)
{
    if (!field) return;
    field->SetLimit(config ? config->characterLimit : 0);
    field->SetText(config ? config->defaultText : "");
}

Routine SimplePopupController::FocusField()
{
    {
        InputLock::Hold lock;
        co_await Seconds(1);
    }
    if (InputField) InputField->Focus();
}

void SimplePopupController::ShowBody(const std::string& text, bool useRichText)
{
    ResetBodyText(useRichText);
    Write(useRichText && BodyNewText ? BodyNewText : Body, text);
}

void SimplePopupController::ResetBodyText(bool useRichText)
{
    const bool rich = useRichText && BodyNewText;
    Switch(BodyNewText, rich);
    Switch(Body, !rich);
}

void SimplePopupController::UpdateContent(const std::string& title, const std::string& description, bool useRichText)
{
    Write(Title, title);
    Write(useRichText && BodyNewText ? BodyNewText : Body, description);
}

// While the popup moves, the back key does nothing.
void SimplePopupController::PlayModal(const Ref<UITweenController>& tween, Callback<> done)
{
    mIsModalTweening = true;
    PlayTween(tween, std::move(done));
}

void SimplePopupController::LetButtonsBePressed(bool asShown)
{
    for (const Ref<Transform>& place : {YesButton, NoButton, OkButton})
        if (const Ref<Button> button = place ? place->GetComponent<Button>() : nullptr)
            button->SetInteractable(asShown && place->GetObject().IsActiveItself());
    if (!asShown) mIsOKButtonLocked = false;
}

// ---- Answers

void SimplePopupController::OnClickYes()
{
    if (mCurrentPopupData && mCurrentPopupData->type == PopupType::InputNoCancel && mCurrentPriority != PopupPriority::None)
        return mYesCallback();
    if (mIsOKButtonLocked && lockedMenu != MenuType::None) {
        if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HandleOnClickLockedMenu(lockedMenu);
        return;
    }
    Answer(mYesCallback);
}

void SimplePopupController::OnClickNo() { Answer(mNoCallback); }
void SimplePopupController::OnClickClose() { Answer(mCloseCallback); }

void SimplePopupController::Answer(PopupButtonCallback& answer)
{
    if (m_isClosing || mCurrentPriority == PopupPriority::None) return;
    mCallback = std::exchange(answer, nullptr);
    ClosePopup();
}

void SimplePopupController::ClosePopup()
{
    m_isClosing = true;
    LetButtonsBePressed(false);
    PlayModal(HideTween, Bind(this, &SimplePopupController::HideTweenCompleteCallback));
}

void SimplePopupController::HideTweenCompleteCallback()
{
    mIsModalTweening = false;
    m_isClosing = false;
    InputLockExceptThis(m_showsReward);
    mCurrentPriority = PopupPriority::None;
    RaisePopUp();
    std::exchange(mCallback, nullptr)();

    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    if (top && top->m_PrefabShortName == "frontEnd_main_menu_root") SimplePopupEvent::onSimplePopupClose();
}

void SimplePopupController::ClosePopupAfterSetupNameSuccess()
{
    mYesCallback = nullptr;
    if (m_isClosing) return;
    mCallback = nullptr;
    ClosePopup();
}

bool SimplePopupController::RemovePopup(const Ptr<PopupData>& data)
{
    if (!data) return false;
    if (data == mCurrentPopupData && mCurrentPriority != PopupPriority::None) {
        PopupButtonCallback noAnswer;
        Answer(noAnswer);
        return true;
    }
    size_t removed = 0;
    for (List<Ptr<PopupData>>& waiting : mPopUpDataQueues)
        removed += waiting.RemoveIf([&](const Ptr<PopupData>& one) { return one == data; });
    return removed > 0;
}

// While a battle catches up, this one has no button; it goes when the data are there or another popup comes.
void SimplePopupController::ShowSyncDataPopup(const std::string& title, const std::string& desc)
{
    if (isShowSyncDataPopup) return;
    isShowSyncDataPopup = true;
    m_syncPopup = New<PopupData>(PopupData{.Title = title, .Body = desc, .ButtonText = ZQXLocalization::Get("!!BUTTON_OK")});
    Enqueue(m_syncPopup);
}

void SimplePopupController::HideSyncDataPopup()
{
    if (isShowSyncDataPopup) ForgetSyncPopup();
}

void SimplePopupController::ForgetSyncPopup()
{
    isShowSyncDataPopup = false;
    RemovePopup(std::exchange(m_syncPopup, nullptr));
}

void SimplePopupController::ProcessBackButton()
{
    if (mIsModalTweening) return;
    if (mCurrentPriority == PopupPriority::None) {
        if (m_showsReward) OnCloseConnectReward();
        return;
    }
    if (mCurrentPopupData->type == PopupType::InputNoCancel) return; // it has to be answered
    const bool pauseIsOpen =
        SceneFlowManager::InBattleScene() && BattlePauseController::HasInstance() && BattlePauseController::Instance()->PauseMenuOpen;
    for (const Ref<Transform>& place : {CloseButton, OkButton, pauseIsOpen ? YesButton : nullptr, NoButton}) {
        if (!IsSeen(place)) continue;
        if (const Ref<Button> button = place->GetComponent<Button>()) button->Click();
        return;
    }
}

// ---- Parts of the popup on screen

std::string SimplePopupController::GetInputValue() const { return InputField ? InputField->GetText() : ""; }
std::string SimplePopupController::GetSecondaryInputValue() const { return SecondaryInputField ? SecondaryInputField->GetText() : ""; }

void SimplePopupController::UpdateInputNameWarning(const std::string& warning, const std::string& alternateName)
{
    if (InputField) InputField->SetText(alternateName); // a change takes the warning away
    Switch(warningObject, true);
    Write(txtWarning, warning);
    if (InputField) InputField->Focus(); // the press has taken it away, and the next name is typed at once
}

void SimplePopupController::LockOKButton(bool isLocked, MenuType menuToLock)
{
    mIsOKButtonLocked = isLocked;
    if (menuToLock != MenuType::None) lockedMenu = menuToLock;
}

void SimplePopupController::RemoveTutorialObjects()
{
    for (const Ref<Transform>& place : {YesButton, NoButton, OkButton})
        if (const Ref<IgnoreButtonInput> lock = place ? place->GetComponent<IgnoreButtonInput>() : nullptr) lock->Lock = false;
}

// Only this canvas hears touches, even while the input is locked.
void SimplePopupController::InputLockExceptThis(bool lock)
{
    for (const Ref<CanvasRayCaster>& caster : FindEvery<CanvasRayCaster>()) {
        if (caster->GetComponent<TutorialController>() || caster->GetComponent<BattleIdlePopupScreen_R50>()) continue;
        const bool isOwn = &caster->GetObject() == &GetObject();
        if (lock && !isOwn && caster->IsComponentEnabled()) disabledRaycasters.Add(caster.get());
        caster->SetComponentEnabled(!lock || isOwn);
    }
    if (!lock)
        for (const Ref<RayCaster>& caster : std::exchange(disabledRaycasters, {}))
            if (caster) caster->SetComponentEnabled(true);
    InputLock::mLockInputBypass = lock;
    isInputLocked = lock;
}

// ---- Frames

void SimplePopupController::OnFrame()
{
    if (checkPanelIsShowing && Clock::Game() >= showStartTime + 0.5) {
        checkPanelIsShowing = false;
        if (mCurrentPriority != PopupPriority::None && !IsActive()) { // something has hidden it: whoever waits must not wait for ever
            mCurrentPriority = PopupPriority::None;
            m_isClosing = false;
            InputLockExceptThis(false);
            RaisePopUp();
        }
    }
    if (shouldCountDown && mCurrentPriority == PopupPriority::ServerMaintenance) CountDownMaintenance();
    if (m_isClosing && HideTween && !HideTween->AnyTweenPlaying()) HideTweenCompleteCallback(); // it was cut short
    if (mRaisePopup > 0) {
        RaisePopUp();
        --mRaisePopup;
    }
    CheckEnterKey();
    if (_reconnectCountdown) CountDownReconnect();
}

void SimplePopupController::CountDownMaintenance()
{
    const int remaining = countDownTime - TFUtils::EpochTime();
    if (remaining > 0) Write(Body, ZQXLocalization::Get("!!ESTIMATED_COMPLETION_DATE") + " " + TFUtils::DurationToString(remaining));
    else shouldCountDown = false;
}

void SimplePopupController::CheckEnterKey()
{
    auto isSeen = [](const Ref<::InputField>& field) { return field && field->GetObject().IsActive(); };
    const bool pressed = ::Input::WasPressed(Key::Return);
    if (pressed && isSeen(SecondaryInputField) && wasSecondaryInputFieldFocused && !SecondaryInputField->GetText().empty())
        return InputField->Focus();
    if (pressed && isSeen(InputField) && wasInputFieldFocused && !InputField->GetText().empty()) return OnClickYes();
    wasInputFieldFocused = InputField && InputField->IsFocused();
    wasSecondaryInputFieldFocused = SecondaryInputField && SecondaryInputField->IsFocused();
}

void SimplePopupController::OnAfterAnimation()
{
    if (!ScreenKeyboard::IsSupported() || _IsSliding == ScreenKeyboard::IsVisible()) return;
    _IsSliding = ScreenKeyboard::IsVisible();
    constexpr float kAboveKeyboard = 240;
    if (panel) panel->GetTransform().SetLocalPosition({0, _IsSliding ? kAboveKeyboard : 0, 0});
}
