// The panels around the modal popup: reconnecting, rewards, context menus, notices, legal texts.
#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/InventoryItem.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static int SecondsNow() { return int(Clock::Real()); }

// ---- The connection to a battle is lost

void SimplePopupController::ShowReconnectPopup(const std::string& title, const std::string& desc, int timerSec, bool countdown,
    PopupButtonCallback buttonCallback, const std::string&, bool isFactionBoss)
{
    m_reconnectCallback = std::move(buttonCallback);
    reconnectTitle->SetText(title);
    reconnectDesc->SetText(isFactionBoss ? desc : ZQXLocalization::Get("!!R53_WARNING_CONNECTIONERROR"));
    if (!isFactionBoss) {
        reconnectTimer->SetText("");
    } else if (timerSec < 1) {
        _reconnectCountdown = false;
        _reconnectExpiredTime = -1;
        reconnectTimer->SetText("0:00");
    } else {
        _reconnectCountdown = countdown;
        _reconnectExpiredTime = SecondsNow() + timerSec;
        reconnectTimer->SetText(TFUtils::DurationToString(timerSec));
    }
    const bool isOver = isFactionBoss && timerSec < 1; // else there is nothing to agree to
    Switch(FindChild(*reconnectTimer->GetObject().GetParent(), "Continue"), isOver);
    connectingText->SetText(ZQXLocalization::Get(isOver ? "!!R53_NO_INTERNET_ACCESS" : "!!R53_CONNECTING"));
    showReconnectTween->Play();
    _showingReconnectPopup = true;
}

void SimplePopupController::CountDownReconnect()
{
    const int remaining = _reconnectExpiredTime - SecondsNow();
    if (remaining >= 0) {
        if (const std::string text = TFUtils::DurationToString(remaining); text != reconnectTimer->GetText()) reconnectTimer->SetText(text);
        return;
    }
    ShowReconnectPopup(
        ZQXLocalization::Get("!!R53_FB_WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!R53_DISCONNECTED_POPUP_DESC"), 0, false, nullptr);
    if (BattleConnectionManager_R50::HasInstance()) BattleConnectionManager_R50::Instance()->SetDisconnectedBossBattle();
}

void SimplePopupController::OnCloseReconnectPopup(PopupButtonCallback callback)
{
    _reconnectCountdown = false;
    if (!callback && hideReconnectTween->AnyTweenPlaying()) return; // it closes already, with the player's answer
    hideReconnectTween->PlayWithCallback(Bind(this, [callback](SimplePopupController& self) {
        self._showingReconnectPopup = false;
        callback();
    }));
}

void SimplePopupController::OnClickedReconnectGreenButton() { OnCloseReconnectPopup(m_reconnectCallback); }

// ---- A reward for connecting an account or allowing notifications

void SimplePopupController::ShowReward(
    const std::string& text, const std::string& amount, const std::string& itemId, const PopupButtonCallback& callback)
{
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->PopulateEventAdvertisement();
    rewardDesc->SetText(Format(text, PlayerInfoScript::HasInstance() ? NameAmongOthers(PlayerInfoScript::Player()) : ""));
    rewardValue->SetText("x" + amount);
    if (!itemId.empty()) InventoryItem(itemId).LoadItemTextureToImage(rewardIcon);
    m_showsReward = true;
    InputLockExceptThis(true);
    showStartTime = Clock::Game();
    PlayModal(ShowConnectRewardTween, Bind(this, [](SimplePopupController& self) { self.mIsModalTweening = false; }));
    callback();
}

void SimplePopupController::ShowConnectReward(PopupButtonCallback callback, int loginType)
{
    constexpr int kApple = 4, kNorvane = 7;
    const MiscParams& settings = MiscParams::Instance();
    const std::string text = ZQXLocalization::Get("!!R26_FB_REWARD_POPUP_TEXT");
    switch (loginType) {
    case kNorvane: return ShowReward(text, settings.NvConnectRewardCurrencyAmount, settings.NvConnectRewardCurrencyId, callback);
    case kApple: return ShowReward(text, settings.AppleConnectRewardAmount, settings.AppleConnectRewardId, callback);
    default: return ShowReward(text, settings.FbConnectRewardCurrencyAmount, settings.FbConnectRewardCurrencyId, callback);
    }
}

void SimplePopupController::ShowOptInNotiReward(PopupButtonCallback callback)
{
    const MiscParams& settings = MiscParams::Instance();
    ShowReward(ZQXLocalization::Get("!!R52_OPT_IN_NOTI_REWARD_POPUP_TEXT"), Grouped(settings.NotiOptInFirstTimeRewardQuantity),
        settings.NotiOptInFirstTimeRewardType, callback);
}

void SimplePopupController::OnCloseConnectReward()
{
    PlayModal(HideConnectRewardTween, Bind(this, &SimplePopupController::OnRewardHidden));
}

void SimplePopupController::OnRewardHidden()
{
    m_showsReward = false;
    if (mCurrentPriority == PopupPriority::None) HideTweenCompleteCallback();
    else mIsModalTweening = false; // a popup is up as well, and still waits for its answer
}

// ---- A menu of two

static void SetUpEntry(const Ref<Text>& label, const std::string& name, bool disabled)
{
    label->SetText(name);
    label->SetTint(disabled ? Color(0.5f, 0.5f, 0.5f) : Color());
    if (const Ref<Button> button = label->GetComponentAbove<Button>(Inactive::Include))
        button->SetInteractable(!disabled); // greys its picture
}

void SimplePopupController::ShowContext(Vector3 position, const std::string& nameButton0, const std::string& nameButton1,
    PopupButtonCallback button0Callback, PopupButtonCallback button1Callback, bool button0Disabled, bool button1Disabled)
{
    SetUpEntry(Context0Label, nameButton0, button0Disabled);
    SetUpEntry(Context1Label, nameButton1, button1Disabled);
    ContextMenu->SetPosition(position);
    mContext0Callback = std::move(button0Callback);
    mContext1Callback = std::move(button1Callback);
    ShowContextTween->Play();
}

void SimplePopupController::OnContextButton0()
{
    std::exchange(mContext0Callback, nullptr)();
    HideContextTween->Play();
}

void SimplePopupController::OnContextButton1()
{
    std::exchange(mContext1Callback, nullptr)();
    HideContextTween->Play();
}

void SimplePopupController::OnContextCloseClicked() { HideContextTween->Play(); }

// ---- A menu of many

void SimplePopupController::ShowNewContext(Vector3 position, const List<NewButtonContext>& entries, bool isChangeToolTip)
{
    OpenNewContext(position, isChangeToolTip);
    for (int i = 0; i < entries.Count(); ++i) {
        const NewButtonContext& entry = entries[size_t(i)];
        const Ref<SceneObject> copy = Instantiate(ButtonSource[size_t(entry.BtnColor)], &NewContext_Root->GetObject());
        const Ref<Button> button = copy->GetComponent<Button>();
        contextActions.Add(button ? entry.OnClickCallback : nullptr);
        if (button)
            button->clicked += Bind(this, [i](SimplePopupController& self) {
                self.SetContextClickedIndex(i);
                self.OnNewContextCommonClick();
            });
        if (const Ref<Text> label = copy->GetComponentBelow<Text>(Inactive::Include)) label->SetText(entry.Title);
        copy->SetActive(true);
    }
}

Ref<SceneObject> SimplePopupController::ShowNewContext(Vector3 position, const Ref<SceneObject>& prefab, bool isChangeToolTip)
{
    OpenNewContext(position, isChangeToolTip);
    const Ref<SceneObject> copy = Instantiate(prefab, &NewContext_Root->GetObject());
    copy->GetTransform().SetLocalScale({1, 1, 1});
    return copy;
}

void SimplePopupController::OpenNewContext(Vector3 position, bool isChangeToolTip)
{
    Empty(NewContext_Root);
    contextActions.clear();
    clickedContextIndex = -1;
    postTweenContextAction = nullptr;
    Switch(ObjBGArrowTop, isChangeToolTip);
    Switch(ObjBGArrow, !isChangeToolTip);
    NewContextMenu->SetPosition(position);
    StartRoutine(KeepNewContextOnScreen());
    BackButtonManager::Listen(Bind(this, &SimplePopupController::OnNewContextCloseClicked));
    ShowNewContextTween->Play();
}

// While its entries find their places, the menu moves inwards as far as it takes.
Routine SimplePopupController::KeepNewContextOnScreen()
{
    const auto inwards = [](float least, float most, float from, float length) {
        return std::max(least - from, 0.0f) + std::min(most - from - length, 0.0f);
    };
    for (int frames = 0; frames < 5; ++frames) {
        co_await NextFrame();
        const RectTransform &screen = GetObject().GetRectTransform(), &menu = NewContext_Root->GetObject().GetRectTransform();
        const RectTransform::Corners edges = screen.GetWorldCorners();
        const float unit = (edges.topRight.x - edges.bottomLeft.x) / std::max(screen.GetRect().width, 1.0f);
        const Rect panel = menu.GetRect();
        const Vector3 pivot = NewContext_Root->GetPosition();
        const float x = inwards(edges.bottomLeft.x, edges.topRight.x, pivot.x + panel.x * unit, panel.width * unit);
        const float y = inwards(edges.bottomLeft.y, edges.topRight.y, pivot.y + panel.y * unit, panel.height * unit);
        NewContextMenu->SetPosition(NewContextMenu->GetPosition() + Vector3{x, y, 0});
    }
}

void SimplePopupController::SetContextClickedIndex(int index)
{
    clickedContextIndex = index;
    if (index >= 0 && index < contextActions.Count() && contextActions[size_t(index)])
        postTweenContextAction = contextActions[size_t(index)];
}

void SimplePopupController::CloseNewContext()
{
    BackButtonManager::StopListening(Bind(this, &SimplePopupController::OnNewContextCloseClicked));
}

void SimplePopupController::CloseNewContextAndRun()
{
    CloseNewContext();
    OnContextTweenFinish();
}

void SimplePopupController::OnNewContextCommonClick()
{
    HideNewContextTween->PlayWithCallback(Bind(this, &SimplePopupController::CloseNewContextAndRun));
}

void SimplePopupController::OnNewContextCloseClicked()
{
    HideNewContextTween->PlayWithCallback(Bind(this, &SimplePopupController::CloseNewContext));
}

void SimplePopupController::OnContextTweenFinish() { postTweenContextAction(); }

// ---- Notices

void SimplePopupController::ShowNotice(Vector3 position, const std::string& notice, float time)
{
    const Ref<SceneObject> root = SimpleNotice->GetObject().GetParent();
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) {
        // The point is moved inwards until the whole notice is on the screen.
        const Vector2 least = Vector2{simpleNoticeWidth, simpleNoticeHeight} / 2;
        const Vector2 most = Screen::Size() - least;
        const Vector2 point{std::max(std::min(position.x, most.x), least.x), std::max(std::min(position.y, most.y), least.y)};
        const Ref<Camera> camera = canvas->GetCamera();
        const Vector3 place = camera ? camera->ScreenToWorld({point.x, point.y, position.z}) : Vector3(point);
        root->GetTransform().SetPosition({place.x, place.y, 0});
    }
    SimpleNotice->SetText(notice);
    if (NoticeCoroutine) NoticeCoroutine.Stop();
    NoticeCoroutine = StartRoutine(HideNoticeLater(time));
    ShowNoticeTween->Play();
}

Routine SimplePopupController::HideNoticeLater(float seconds)
{
    co_await Seconds(seconds);
    HideNoticeTween->Play();
}

void SimplePopupController::ShowNoticeManualPosSet(Vector3 position, const std::string& notice, float time, float localX, float localY)
{
    ShowNotice(position, notice, time);
    Transform& root = SimpleNotice->GetObject().GetParent()->GetTransform();
    const Vector3 place = root.GetLocalPosition();
    root.SetLocalPosition({localX, place.y + localY, place.z});
}

// ---- Legal texts of the name entry

void SimplePopupController::ShowTosText(const std::string& text)
{
    if (!tosText) return;
    tosText->GetObject().GetOrAddComponent<ZQXTextLockSize>();
    Switch(tosText, true);
    tosText->SetText(text);
}

void SimplePopupController::HideTosText() { Switch(tosText, false); }

void SimplePopupController::SetActiveNorveLink()
{
    Switch(objNorvnePrivacy, true);
    Switch(objNorvneNorvaneTos, true);
}

void SimplePopupController::OnClickNorvaneTos() { Device::OpenUrl(termsOfServiceUrl); }
void SimplePopupController::OnClickNorvnePrivacy() { Device::OpenUrl(privacyUrl); }
