#include "battle/hud/HeroPortraitScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "battle/hud/HealthBarNotch.h"
#include "battle/hud/HudParts.h"
#include "battle/rules/AbilityState.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "engine/animation/Animator.h"
#include "engine/core/Numbers.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kMostNotches = 100; // one for each percent

DESCRIBE(HeroPortraitScript)
{
    FIELDS(HeroPortrait, HeroPortraitHighlight, HeroName, HeroHPBarDamage, HeroHPBar, HeroShieldBar, mHeroShieldAnim, HeroHP, HeroShieldLbl,
        PulseBar, healthCountdownBar, healthCountdownBar_Cracked, healthCountdownBar_Failed, healthCountdownBar_Failed_Cracked,
        highlightFrame, PopupTemplateName, PopupParent, healthCountdownCrackVFX, HealthBar, HealthBarLerpSpeed, DamageBarDelay,
        DamageBarSpeed, particleTarget, showHighlight, hideHighlight, abilityIcons, abilityReadyTweens, abilityNotReadyTweens,
        CloseSSInfoButton, RPSAdvantageIndicator)
    BUTTONS(OnClickSuperstarInfo, OnCloseSuperstarInfo)
}

// ---- Whom it shows

void HeroPortraitScript::Init(int index, std::optional<bool> partner)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    allPlayersIndex = index;
    if (partner) isPartner = *partner;
    mPlayer = game ? game->GetPlayer(index) : nullptr;
    mWrestler = mPlayer ? mPlayer->Wrestler : nullptr;
    if (!mPlayer) return;
    LoadPortrait();
    ShowAdvantage();
    if (mWrestler && mWrestler->Form) Write(HeroName, mWrestler->Form->Name());

    if (HeroShieldBar && TutorialController::HasInstance() && TutorialController::IsFTUEComplete()) {
        HeroShieldBar->SetFillAmount(0);
        HeroShieldBar->SetComponentEnabled(true);
    }
    for (const Ref<Image>& bar :
        {healthCountdownBar, healthCountdownBar_Cracked, healthCountdownBar_Failed, healthCountdownBar_Failed_Cracked})
        Switch(bar, false);
    Switch(HealthBar, true);
    SetHealth(mPlayer->HP(), mPlayer->MaxHP, false);
    UpdateShieldProgressBar(false);
    abilityReady = {-1, -1, -1};
    for (int slot = 0; slot < abilityIcons.Count(); ++slot) UpdateAbilityIcon(slot, true);
    SetupNotches();
}

void HeroPortraitScript::LoadPortrait()
{
    if (!HeroPortrait || !mWrestler) return;
    List<Ref<Image>> images;
    for (const Ref<Image>& image : {HeroPortrait, HeroPortraitHighlight})
        if (image) images.Add(image);
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const std::string path = mWrestler->PortraitTextureODL();
    Ptr<Sprite> known = SharedSpritesHolder::HasInstance() ? SharedSpritesHolder::Instance()->GetWrestlerPortrait(*mWrestler) : nullptr;
    if (!known && hud) known = hud->loadedPortraits.Get(path);
    const auto show = [images](const Ptr<Sprite>& portrait) {
        for (const Ref<Image>& image : images)
            if (image) image->SetSprite(portrait);
    };
    if (known) return show(known);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, HeroPortrait, [=](const Ptr<Texture>& texture) {
        if (!texture) return;
        const Ptr<Sprite> portrait = New<Sprite>(texture);
        if (hud) hud->loadedPortraits.Set(path, portrait);
        show(portrait);
    });
}

void HeroPortraitScript::ShowAdvantage()
{
    const bool hasAdvantage = mWrestler && mWrestler->HasRPSAdvantage;
    Switch(RPSAdvantageIndicator, hasAdvantage);
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!hasAdvantage || !hud || !RPSAdvantageIndicator || RPSAdvantageIndicator->ChildCount() > 0) return;
    const Ref<SceneObject> sign = hud->mUseLowVFX ? hud->RPSAdvantageTemplate_lowres : hud->RPSAdvantageTemplate;
    if (sign) Instantiate(sign, RPSAdvantageIndicator);
}

// ---- Bars

bool HeroPortraitScript::SetHealth(int currentHP, int maxHP, bool playDamageAnimation)
{
    const float before = std::exchange(mTargetHealth, maxHP > 0 ? float(currentHP) / float(maxHP) : 0);
    const bool hasLost = mTargetHealth < before;
    if (playDamageAnimation) {
        mDamageBarTimer = DamageBarDelay;
        if (hasLost) ShakePortraitOnDamage();
    } else {
        for (const Ref<Image>& bar : {HeroHPBar, HeroHPBarDamage})
            if (bar) bar->SetFillAmount(mTargetHealth);
        mDamageBarTimer = -1;
    }
    UpdateHPBar();
    return hasLost;
}

void HeroPortraitScript::UpdateShieldProgressBar(bool playShieldAnimation)
{
    mTargetShield = mPlayer ? mPlayer->ShieldProgress : 0;
    if (mHeroShieldAnim) mHeroShieldAnim->SetBool("IsOn", mTargetShield > 0);
    if (HeroShieldBar && !playShieldAnimation) HeroShieldBar->SetFillAmount(mTargetShield);
}

void HeroPortraitScript::UpdateShieldProgressBar(float progress)
{
    if (!HeroShieldBar) return;
    mTargetShield = progress;
    HeroShieldBar->SetFillAmount(progress);
}

// Part of the way in each frame, so bars come to rest gently.
static float Closer(float from, float to, float share) { return from + (to - from) * std::clamp(share, 0.0f, 1.0f); }

static Color ColorOfHealth(float share)
{
    static const Color kGreen(0.25f, 0.75f, 0.44f, 1), kAmber(0.96f, 0.65f, 0.14f, 1), kRed(0.85f, 0.21f, 0.24f, 1);
    return share > 0.5f ? kGreen : share > 0.25f ? kAmber : kRed;
}

void HeroPortraitScript::UpdateHPBar()
{
    const float seconds = PZGameUI_R50::guiDelta;
    if (HeroHPBar) {
        const float fill = float(RoundHalfEven(Closer(HeroHPBar->GetFillAmount(), mTargetHealth, seconds * HealthBarLerpSpeed), 3));
        if (fill != HeroHPBar->GetFillAmount()) HeroHPBar->SetFillAmount(fill);
        HeroHPBar->SetColor(ColorOfHealth(fill));
    }
    if (HeroShieldBar && HeroShieldBar->GetFillAmount() != mTargetShield)
        HeroShieldBar->SetFillAmount(Closer(HeroShieldBar->GetFillAmount(), mTargetShield, seconds * HealthBarLerpSpeed));
    MoveDamageBar(seconds);
}

// What was lost stays to be seen for a moment, then it drains away. Healing leaves nothing behind.
void HeroPortraitScript::MoveDamageBar(float seconds)
{
    if (!HeroHPBarDamage || Clock::Scale() == 0) return;
    const float fill = HeroHPBarDamage->GetFillAmount();
    if (fill > mTargetHealth && mDamageBarTimer > 0) {
        mDamageBarTimer -= seconds;
        return;
    }
    mDamageBarTimer = -1;
    if (fill != mTargetHealth) HeroHPBarDamage->SetFillAmount(std::max(fill - seconds * DamageBarSpeed, mTargetHealth));
}

void HeroPortraitScript::OnFrame()
{
    if (!HealthBar || !HealthBar->IsActive() || !mPlayer) return;
    UpdateHPBar();
    constexpr int kFrames = 6; // what a move costs depends on many boosts, so each icon is looked at ten times a second
    if (const int slot = int(Clock::FrameCount() % kFrames); slot < abilityIcons.Count()) UpdateAbilityIcon(slot, false);
}

Vector3 HeroPortraitScript::GetHealthBarPosition(float fill) const
{
    if (!HeroHPBar) return particleTarget ? particleTarget->GetPosition() : GetTransform().GetPosition();
    if (fill < 0) fill = HeroHPBar->GetFillAmount();
    const RectTransform::Corners corners = HeroHPBar->GetRectTransform().GetWorldCorners();
    const Vector3 min = corners.bottomLeft, max = corners.topRight;
    return {max.x - fill * (max.x - min.x), min.y + (max.y - min.y) * 0.5f, HeroHPBar->GetTransform().GetPosition().z};
}

// ---- Ready moves

void HeroPortraitScript::UpdateAbilityIcon(int slot, bool immediate)
{
    const Ref<Image> icon = At(abilityIcons, slot);
    const Ptr<AbilityState> move = mPlayer ? At(mPlayer->AbilitySet, slot) : nullptr;
    if (!move) {
        if (icon) icon->SetComponentEnabled(false);
        return;
    }
    const int cost = move->GetLinkBasedCost();
    const int ready = cost != 0 && move->CostFilled >= cost;
    if (slot >= int(abilityReady.size()) || ready == abilityReady[size_t(slot)]) return;
    abilityReady[size_t(slot)] = ready;
    if (icon) {
        const Ptr<AbilityData> row = move->Item ? move->Item->Form : nullptr;
        Color color =
            row && SharedSpritesHolder::HasInstance() ? SharedSpritesHolder::Instance()->GetGemColor(row->CType()) : Color(1, 1, 1, 1);
        if (!ready) color = Color(color.r * 0.5f, color.g * 0.5f, color.b * 0.5f, color.a);
        icon->SetComponentEnabled(true);
        icon->SetColor(color);
    }
    const Ref<UITweenController> tween = At(ready ? abilityReadyTweens : abilityNotReadyTweens, slot);
    PlayTween(tween);
    if (tween && immediate) tween->End();
}

// ---- Notches

void HeroPortraitScript::ClearNotches()
{
    for (const Ref<HealthBarNotchIcon>& icon : std::exchange(icons, {}))
        if (icon) DestroySoon(&icon->GetObject());
    const Ref<HealthBarNotch> first = At(notches, 0);
    if (const Ref<SceneObject> row = first ? first->GetObject().GetParent() : nullptr) DestroySoon(row);
    notches.clear();
}

Ref<SceneObject> HeroPortraitScript::MakeNotchRow()
{
    const Ref<Image> bar = PulseBar ? PulseBar : HeroHPBar;
    const Ref<SceneObject> row = SceneObject::MakeUI("HealthBarNotchParent", bar ? &bar->GetObject() : &GetObject());
    HorizontalLayoutGroup& layout = row->AddComponent<HorizontalLayoutGroup>();
    layout.SetAlignment(TextAnchor::MiddleCenter);
    layout.SetExpandsWidth(false);
    layout.SetExpandsHeight(true);
    row->AddComponent<ContentSizeFitter>();
    RectTransform& place = row->GetRectTransform();
    if (HeroHPBar) place.SetSize(HeroHPBar->GetRectTransform().GetSize());
    place.SetAnchoredPosition({});
    return row;
}

// As after SetupNotches, were it for somebody else; to make them anew takes a moment.
bool HeroPortraitScript::HasNewNotches(int count) const
{
    return notches.Count() == count && icons.Count() == count &&
           !icons.Any([](const Ref<HealthBarNotchIcon>& icon) { return !icon || icon->IsVisible() || icon->IsBusy(); });
}

void HeroPortraitScript::SetupNotches()
{
    if (const int wanted = LKGame_R50::GetHealthCountdownNotchesPerHealthBar(); wanted > 0 && HasNewNotches(wanted)) {
        for (const Ref<HealthBarNotchIcon>& icon : icons) icon->owner = mPlayer;
        return;
    }
    ClearNotches();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!hud || !hud->healthBarNotchTemplate) return;
    const int count = std::clamp(LKGame_R50::GetHealthCountdownNotchesPerHealthBar(), 0, kMostNotches);
    if (count == 0) return;
    const Ref<SceneObject> row = MakeNotchRow();
    for (int i = 0; i < count; ++i) {
        const Ref<SceneObject> object = Instantiate(hud->healthBarNotchTemplate, row);
        const Ref<HealthBarNotch> notch = object->GetComponent<HealthBarNotch>();
        if (notch) notch->Init(i == count - 1);
        notches.Insert(0, notch);
        if (!hud->healthBarNotchIconTemplate) continue;
        const Ref<HealthBarNotchIcon> icon = Instantiate(hud->healthBarNotchIconTemplate, object)->GetComponent<HealthBarNotchIcon>();
        if (icon) icon->Init(false, false, false, true, mPlayer, false);
        icons.Insert(0, icon);
    }
}

// ---- What befalls it

void HeroPortraitScript::ShowHighlight(bool show)
{
    if (std::exchange(highlightShown, show) != show) PlayTween(show ? showHighlight : hideHighlight);
}

void HeroPortraitScript::ShakePortraitOnDamage()
{
    Tween::Finish(this); // two shakes at once would leave it out of place
    Tween::Shake(this, Vector3(8, 8, 0), 0.5f);
}

// ---- More about the superstar

void HeroPortraitScript::OnClickSuperstarInfo(bool isPlayer)
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (LKGame_R50::Instance() && LKGame_R50::Instance()->isAutoPlay && hud && hud->autoplayUI) return hud->autoplayUI->Shake();
    if ((isPlayer && BattleConnectionManager_R50::IsBossBattleMode()) || isSSInfoPopupDisabled) return;
    if (!PopupParent || !mPlayer || PopupParent->GetObject().ChildCount() > 0) return;
    const Ref<BattleSuperstarInfoPopupController> info =
        UITemplates::CreateInstance<BattleSuperstarInfoPopupController>(&PopupParent->GetObject(), PopupTemplateName, true);
    if (!info) return;
    info->IsUsedInInvasion = PlayerInfoScript::State().IsInvasion;
    info->Show(mWrestler, mPlayer->Type == PlayerType::Opponent);
    Switch(CloseSSInfoButton, true);
}

void HeroPortraitScript::OnCloseSuperstarInfo()
{
    if (!PopupParent || PopupParent->GetObject().ChildCount() == 0) return;
    if (const Ref<BattleSuperstarInfoPopupController> info =
            PopupParent->GetObject().GetChild(0).GetComponent<BattleSuperstarInfoPopupController>())
        info->HideAndDestroy();
    Switch(CloseSSInfoButton, false);
}

// ---- Switches

void HeroPortraitScript::HideRPSVFX(bool enable) { Switch(RPSAdvantageIndicator, enable); }
void HeroPortraitScript::HideHighlight(bool enable) { Switch(highlightFrame, enable); }
void HeroPortraitScript::HidePortraitGroup(bool enable)
{
    if (HeroPortrait) Switch(Ref<SceneObject>(HeroPortrait->GetObject().GetParent()), enable);
}
void HeroPortraitScript::HideHealthbar(bool enable) { Switch(HealthBar, enable); }
void HeroPortraitScript::HideDamageBurst(bool, int number)
{
    if (!burstObj1) burstObj1 = FindObject("DamageBurst_P" + std::to_string(number));
}
