#include "ui/popups/UIToolTipController.h"

#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "ui/popups/TooltipLoader.h"
#include "ui/popups/UIToolTipScreen.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kPadding = 15, kWidest = 300; // of a text that may wrap

DESCRIBE(UIToolTipController)
{
    FIELDS(showTween, hideTween, showItemsTween, hideItemsTween, showMomentTween, hideMomentTween, text, root, body, tailTransform)
    FIELDS(bodyLayout, BG_Arrow, ItemsBody, gridRewardR46, pfbItemTile, pfbItemFactionTile, pfbRewardTileR46, pfbWrestler)
    FIELDS(wrestlerLayout, boldText, grayText, separateLine, stipulationProgressInfo, stipulationProgressRowTemplate, m_CloseButton)
    FIELDS(m_CloseButtonForTrainerListHigherThan4, m_CloseButtonForBoostedWrestlerList_R57, momenPosterTemplate, momenPosterListParent)
    FIELDS(momenPosterListScrollRect, boostListScrollRect, boostListParent, levelUpTextR57, boostTemplate, thisCanvas)
    OPTIONAL_FIELDS(BG_Trainer)
    BUTTONS(OnClickClose)
}

Ref<UIToolTipController> UIToolTipController::Instance()
{
    const Ref<TooltipLoader>& loader = TooltipLoader::Instance();
    return loader ? loader->ToolTipController() : nullptr;
}

void UIToolTipController::CloseIfOpen()
{
    const Ref<TooltipLoader>& loader = TooltipLoader::Instance();
    if (loader && loader->Made() && loader->Made()->IsActive()) loader->Made()->OnClickClose();
}

void UIToolTipController::ForceStart()
{
    if (std::exchange(isStartFuncCalled, true)) return;
    if (text) origFontSize = text->GetFontSize();
    if (gridRewardR46)
        contraintDataCache = {gridRewardR46->GetConstraint(), gridRewardR46->GetConstraintCount(), gridRewardR46->GetCellSize()};
    if (!thisCanvas) thisCanvas = GetComponent<Canvas>();
    if (!thisCanvas) return;
    initialSortOrder = thisCanvas->GetSortingOrder();
}

// ---- Placing

Vector2 UIToolTipController::GetScreenPoint() const
{
    const Vector3 place = root->GetPosition();
    const Ref<Camera> camera = thisCanvas ? thisCanvas->GetCamera() : nullptr;
    return camera ? Vector2(camera->WorldToScreen(place)) : Vector2(place);
}

UIToolTipController::TailDirection UIToolTipController::Resolve(TailDirection direction) const
{
    using enum TailDirection;
    const Vector2 point = GetScreenPoint(), size = Screen::Size();
    if (direction == AutoLeftRight) return point.x > size.x / 2 ? Right : Left;
    if (direction == AutoUpDown) return point.y > size.y / 2 ? Up : Down;
    // At an edge of the screen there is only room on the other side of the target.
    if (direction == Left && point.x > size.x * 0.8f) return Right;
    if (direction == Right && point.x < size.x * 0.2f) return Left;
    if (direction == Up && point.y < size.y * 0.1f) return Down;
    if (direction == Down && point.y > size.y * 0.9f) return Up;
    if (direction != Auto) return direction;
    // The two diagonals of the screen divide it into four parts, one for each side.
    const float diagonal = point.x * size.y / size.x;
    if (point.y > diagonal) return point.y < size.y - diagonal ? Left : Up;
    return point.y < size.y - diagonal ? Down : Right;
}

void UIToolTipController::SetTailDirection(TailDirection direction)
{
    _TailDirection = direction;
    constexpr float kTurns[] = {-180, 0, 90, -90};
    if (tailTransform && size_t(direction) < std::size(kTurns)) tailTransform->SetLocalEulerAngles({0, 0, kTurns[size_t(direction)]});
}

// Makes room for new content at the place.
void UIToolTipController::Begin(Vector3 position, const Config& config, Content content)
{
    // A bubble that is still closing would clean up after the new content is there.
    for (const Ref<UITweenController>& closing : {hideTween, hideItemsTween, hideMomentTween}) {
        if (!closing || !closing->AnyTweenPlaying()) continue;
        closing->ForceEnd();
        CleanUp();
    }

    Switch(ItemsBody, content == Content::Items);
    Switch(wrestlerLayout, content == Content::Superstars);
    Switch(stipulationProgressInfo, content == Content::Scores);
    Switch(boldText, content == Content::Superstars);
    Switch(grayText, content == Content::Superstars);
    Switch(separateLine, content == Content::Superstars);
    Switch(momenPosterListScrollRect, content == Content::MomentPosters);
    Switch(levelUpTextR57, content == Content::MomentBoosts);
    Switch(boostListScrollRect, false); // it takes its height when it is switched on
    Switch(boostListScrollRect, content == Content::MomentBoosts);
    Switch(text, content == Content::Text || content == Content::MomentPosters);
    RemoveContent();

    root->SetPosition(position);
    SetTailDirection(Resolve(config.tailDirection));
    timeoutRemain = config.timeout;
    setPrefWidth = content != Content::Screen && config.fixedWidth < 1;
    body->GetOrAddComponent<LayoutElement>().SetPreferredWidth(-1);
    if (!text) return;
    LayoutElement& room = text->GetObject().GetOrAddComponent<LayoutElement>();
    room.SetPreferredWidth(config.fixedWidth >= 1 ? float(config.fixedWidth) : -1);
    room.SetPreferredHeight(config.fixedHeight >= 1 ? float(config.fixedHeight) : -1);
    const bool isRight =
        config.align == TextAnchor::UpperRight || config.align == TextAnchor::MiddleRight || config.align == TextAnchor::LowerRight;
    if (isRight) text->SetAlignment(TextAnchor::MiddleRight);
}

void UIToolTipController::RemoveContent()
{
    for (const Ref<SceneObject>& parent : {ItemsBody, wrestlerLayout, stipulationProgressInfo}) Empty(parent);
    Empty(momenPosterListParent);
    Empty(boostListParent);
    if (screen) DestroySoon(std::exchange(screen, nullptr));
    if (!gridRewardR46) return;
    gridRewardR46->SetConstraint(contraintDataCache.constraint);
    gridRewardR46->SetConstraintCount(contraintDataCache.constraintCount);
    gridRewardR46->SetCellSize(contraintDataCache.cellSize);
}

// The list of moment posters comes with a close button of its own.
void UIToolTipController::ShowMomentPosterButtons(bool shown)
{
    Switch(m_CloseButtonForBoostedWrestlerList_R57, shown);
    Switch(m_CloseButton, !shown);
    Switch(momenPosterListScrollRect, shown);
}

void UIToolTipController::SetText(const std::string& words, const Ptr<Font>& font)
{
    text->SetFontSize(origFontSize);
    text->SetText(words);
    if (font) text->SetFont(font);
}

void UIToolTipController::Finish(const Ref<UITweenController>& tween, int sortOrder)
{
    if (tween) tween->Play();
    StartRoutine(UpdatePivot());
    BackButtonManager::Listen(Bind(this, &UIToolTipController::OnClickClose));
    SetSortingOrder(sortOrder);
    // A screen that was shown on top may lie higher than its tiles know.
    if (const int screens = UIManager::HasInstance() ? UIManager::Instance()->GetMaxLayer() : -1;
        thisCanvas && thisCanvas->GetSortingOrder() <= screens)
        SetSortingOrder(screens + 1);
}

// The bubble lies beside the anchor and moves along that side, so that it stays on the screen and the tail on the target.
Routine UIToolTipController::UpdatePivot()
{
    if (setPrefWidth && text && text->GetObject().IsActiveItself() && text->GetPreferredWidth() > kWidest)
        body->GetComponent<LayoutElement>()->SetPreferredWidth(kWidest);
    co_await NextFrame();
    Layout::Settle(*body); // a list within may just have taken its height
    RectTransform& bubble = body->GetRectTransform();
    const Vector2 size = bubble.GetSize();
    const Vector2 share = GetScreenPoint() * Vector2{1 / Screen::Size().x, 1 / Screen::Size().y}; // 0 to 1 across the screen
    const float tail = tailTransform ? tailTransform->GetSize().x : 0;
    const float distance = tail - 2; // the tail reaches a little into the bubble
    const Padding padding = bodyLayout ? bodyLayout->GetPadding() : Padding();
    // The pivot on a side of that length, kept so far from the corners that the whole tail lies within the padding.
    auto along = [tail](float wanted, float length, float before, float behind) {
        const float least = (before + tail / 2) / std::max(length, 1.0f);
        const float most = (length - behind - tail / 2) / std::max(length, 1.0f);
        return std::max(std::min(wanted, most), least);
    };
    Vector2 pivot = bubble.GetPivot(), place;
    if (_TailDirection == TailDirection::Left || _TailDirection == TailDirection::Right) {
        const bool isLeft = _TailDirection == TailDirection::Left;
        pivot = {isLeft ? 0.0f : 1.0f, along(share.y, size.y, padding.bottom, padding.top)};
        place.x = isLeft ? distance : -distance;
    } else {
        const bool isUp = _TailDirection == TailDirection::Up;
        pivot = {along(share.x, size.x, padding.left, padding.right), isUp ? 1.0f : 0.0f};
        place.y = isUp ? -distance : distance;
    }
    bubble.SetPivot(pivot);
    bubble.SetAnchoredPosition(place);
}

// ---- Texts and templates

static Vector3 PlaceOf(const Ref<SceneObject>& target) { return target->GetTransform().GetPosition(); }

void UIToolTipController::Show(
    const Ref<SceneObject>& target, const Config& config, const std::string& words, int sortOrder, const Ptr<Font>& font)
{
    Show(PlaceOf(target), config, words, sortOrder, font);
}

void UIToolTipController::Show(Vector3 position, const Config& config, const std::string& words, int sortOrder, const Ptr<Font>& font)
{
    Begin(position, config, Content::Text);
    SetText(words, font);
    Finish(showTween, sortOrder == -1 ? initialSortOrder : sortOrder);
}

void UIToolTipController::Show(
    const Ref<SceneObject>& target, const Config& config, const Ref<SceneObject>& prefab, Ptr<ScreenInfo> info, int sortOrder)
{
    Show(PlaceOf(target), config, prefab, std::move(info), sortOrder);
}

void UIToolTipController::Show(Vector3 position, const Config& config, const Ref<SceneObject>& prefab, Ptr<ScreenInfo> info, int sortOrder)
{
    Begin(position, config, Content::Screen);
    if (prefab) screen = Instantiate(prefab, body);
    if (const Ref<UIToolTipScreen> content = screen ? screen->GetComponent<UIToolTipScreen>() : nullptr) content->Populate(std::move(info));
    Finish(showTween, sortOrder);
}

void UIToolTipController::Show(const Ref<SceneObject>& target, const Config& config, const std::string& shortName, Ptr<ScreenInfo> info)
{
    Show(PlaceOf(target), config, UITemplates::GetPrefab(shortName), std::move(info));
}

void UIToolTipController::Show(Vector3 position, const Config& config, const std::string& shortName, Ptr<ScreenInfo> info)
{
    Show(position, config, UITemplates::GetPrefab(shortName), std::move(info));
}

void UIToolTipController::ShowFBChatToolTip(
    const Ref<SceneObject>& target, const Config& config, const Ref<SceneObject>& prefab, Ptr<ScreenInfo> info, int sortOrder)
{
    Show(target, config, prefab, std::move(info), sortOrder);
    SetPadding(-15, -45, -10, -10);
}

// ---- Closing

void UIToolTipController::OnFrame()
{
    if (timeoutRemain <= 0) return;
    timeoutRemain -= Clock::GameDelta();
    if (timeoutRemain <= 0) OnClickClose();
}

void UIToolTipController::OnClickClose()
{
    BackButtonManager::StopListening(Bind(this, &UIToolTipController::OnClickClose));
    Switch(m_CloseButtonForBoostedWrestlerList_R57, false);
    Switch(m_CloseButton, true);
    timeoutRemain = 0;
    Ref<UITweenController> tween = hideTween;
    if (hideMomentTween && boostListParent && boostListParent->GetObject().IsActive()) tween = hideMomentTween;
    else if (hideItemsTween && ItemsBody && ItemsBody->IsActive()) tween = hideItemsTween;
    PlayTween(tween, Bind(this, &UIToolTipController::CleanUp));
}

void UIToolTipController::CleanUp()
{
    for (const Ref<UITweenController>& tween : {hideTween, hideItemsTween})
        if (tween) tween->StopAndReset();
    if (bodyLayout && bodyLayout->GetPadding().right < 0) SetPadding(kPadding, kPadding, kPadding, kPadding);
    RemoveContent();
    Switch(momenPosterListScrollRect, false);
}

bool UIToolTipController::IsActive() const { return root && root->GetObject().IsActive(); }

void UIToolTipController::SetActive(bool active)
{
    Switch(root, active);
    ShowMomentPosterButtons(false);
}

// ---- Looks

void UIToolTipController::SetSortingOrder(int orderNumber)
{
    if (thisCanvas && orderNumber != -1) thisCanvas->SetSortingOrder(orderNumber);
}

void UIToolTipController::SetPadding(float left, float right, float top, float bottom)
{
    if (bodyLayout) bodyLayout->SetPadding({left, right, top, bottom});
}

void UIToolTipController::SetLayoutToolTip(bool isReset)
{
    const float padding = isReset ? 0 : kPadding;
    SetPadding(padding, padding, padding, padding);
}

void UIToolTipController::ColorToolTipDown(const Color&, bool isToolTipDown)
{
    if (BG_Arrow) BG_Arrow->SetColor(isToolTipDown ? Color::FromBytes(0x5E, 0x5E, 0x5E) : Color::FromBytes(0x39, 0x39, 0x39));
}

void UIToolTipController::ShowBackground(int variant, bool shown)
{
    if (variant >= 0 && variant < BG_Trainer.Count()) Switch(BG_Trainer[size_t(variant)], shown);
}

void UIToolTipController::SetActiveButtonClose(bool normal, bool trainerList)
{
    Switch(m_CloseButton, normal);
    Switch(m_CloseButtonForTrainerListHigherThan4, trainerList);
}

void UIToolTipController::SetRootPosManually(Vector3 localPosition) { root->SetLocalPosition(localPosition); }
void UIToolTipController::SetBodyPosManually(Vector3 localPosition) { body->GetTransform().SetLocalPosition(localPosition); }
