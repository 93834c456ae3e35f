#include "battle/board/PZGameBlockUI_R50.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/board/BattleHudAbilityEffectsController_R50.h"
#include "battle/board/GemPoolManager_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"
#include "ui/tweens/ZQXSpring.h"

#include <cmath>

// How gems move and how they leave. Their looks stand in GemLooks.cpp, their modifiers in GemModifiers.cpp.

DESCRIBE(PZGameBlockUI_R50)
{
    FIELDS(blockImage, modifierImage, xSpring, ySpring, counterLabel, countdownLabel)
    FIELDS(submissionModifier, imagesToColorize)
    FIELDS(translationRoot, modifierParent, heldLight)
    OPTIONAL_FIELDS(blockShadowImage, submissionHighlightTween, showGemModifierTween, hideGemModifierTween, submissionIndicatorVFX)
}

void PZGameBlockUI_R50::OnCreated()
{
    if (modifierImage) {
        modifierImage->GetObject().SetActive(false);
        modifierImage->SetComponentEnabled(false);
    }
    if (!blockImage) blockImage = GetComponentBelow<Image>();
    if (translationRoot) translationRoot->GetTransform().SetLocalPosition({});
    SaveScale();
    m_lastPlace = GetTransform().GetLocalPosition();
}

void PZGameBlockUI_R50::OnFirstFrame()
{
    if (const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance()) playerTurnColorScale = board->GetPlayerTurnColorScale(-1);
    UpdateSpriteColor();
    UpdateGemText();
}

void PZGameBlockUI_R50::SaveScale() { origScale = currScale = GetTransform().GetLocalScale(); }

void PZGameBlockUI_R50::SavePosition()
{
    fallWaypoints.clear();
    destinations.clear();
}

Vector3 PZGameBlockUI_R50::GetBlockFXPosition() const { return GetTransform().GetPosition(); }

// ---- From cell to cell

void PZGameBlockUI_R50::MoveToGridCell(const Ref<PZGameGridCellUI_R50>& cell, bool shouldSkipAnim)
{
    if (cell == gridCell) return;
    if (gridCell && gridCell->block == this) gridCell->block = nullptr; // another gem may have moved in already
    if (cell) cell->block = this;
    gridCell = cell;

    if (cell) SitIn(cell->GetObject());
    else if (const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance()) SitIn(board->GetObject());
    UpdateSpriteColor();
}

// It stays where it is, and so do the points to which it moves.
void PZGameBlockUI_R50::SitIn(SceneObject& parent)
{
    const Ref<SceneObject> before = GetObject().GetParent();
    GetObject().SetParent(&parent);
    if (!before) return;
    const Transform &from = before->GetTransform(), &to = parent.GetTransform();
    const auto convert = [&](Vector2& point) { point = to.ToLocal(from.ToWorld(point)); };
    for (WaypointInfo& fall : fallWaypoints) {
        convert(fall.start);
        convert(fall.dest);
    }
    for (Vector2& point : destinations) convert(point);
    convert(m_lastPlace);
}

Vector2 PZGameBlockUI_R50::ToParent(float x, float y) const
{
    const Ref<SceneObject> parent = GetObject().GetParent();
    const Vector3 point{x, y, GetTransform().GetPosition().z};
    return parent ? parent->GetTransform().ToLocal(point) : point;
}

void PZGameBlockUI_R50::Place(Vector2 place) { GetTransform().SetLocalPosition({place.x, place.y, GetTransform().GetLocalPosition().z}); }

void PZGameBlockUI_R50::Jump(Vector2 place)
{
    Place(place);
    m_lastPlace = place;
}

void PZGameBlockUI_R50::FallTo(float x, float y, bool shouldSkipAnim)
{
    const Vector2 dest = ToParent(x, y);
    if (!shouldSkipAnim) return fallWaypoints.Add({GetTransform().GetLocalPosition(), dest});
    Jump(dest);
    SetupSprite(false);
}

void PZGameBlockUI_R50::MoveTo(float x, float y, float speed)
{
    if (speed < 0) return Jump(ToParent(x, y));
    m_ease = speed;
    destinations.Add(ToParent(x, y));
}

void PZGameBlockUI_R50::StopMove() { destinations.clear(); }

void PZGameBlockUI_R50::FinishFalling()
{
    if (!fallWaypoints.empty()) Jump(fallWaypoints.back().dest);
    fallWaypoints.clear();
}

bool PZGameBlockUI_R50::IsMoving() const { return GetObject().IsActive() && !destinations.empty(); }

void PZGameBlockUI_R50::OnPhysics()
{
    m_lastPlace = GetTransform().GetLocalPosition();
    if (!PZGameBoardUI_R50::isDroppingBlocks) {
        if (!destinations.empty()) EaseOn();
        else if (delayTime > 0) {
            delayTime -= Clock::kPhysicsStep;
            return;
        } else if (!fallWaypoints.empty()) FallOn();
    }
    if (m_heldForce != 0) Push(m_heldForce);
}

void PZGameBlockUI_R50::EaseOn()
{
    constexpr float kNear = 0.08f;
    const Vector2 dest = destinations.front();
    Vector2 place = GetTransform().GetLocalPosition();
    const auto approach = [this](float& from, float to) { from = std::abs(to - from) <= kNear ? to : from + (to - from) * m_ease; };
    approach(place.x, dest.x);
    approach(place.y, dest.y);
    const bool isThere = std::abs(dest.x - place.x) <= kNear && std::abs(dest.y - place.y) <= kNear;
    Place(isThere ? dest : place);
    if (!isThere) return;
    destinations.RemoveAt(0);
    SetupSprite(false);
}

void PZGameBlockUI_R50::FallOn()
{
    constexpr float kGravity = 4000;
    const WaypointInfo fall = fallWaypoints.front();
    Vector2 place = GetTransform().GetLocalPosition();
    if (place.y + velocity * Clock::kPhysicsStep > fall.dest.y) {
        place.y += velocity * Clock::kPhysicsStep;
        velocity -= kGravity * Clock::kPhysicsStep;
        // Towards another column it slides in step with its fall.
        const float way = fall.dest.y - fall.start.y;
        const float part = way == 0 ? 0 : std::clamp((place.y - fall.start.y) / way, 0.0f, 1.0f);
        if (fall.dest.x != fall.start.x) place.x = fall.start.x + (fall.dest.x - fall.start.x) * part;
        return Place(place);
    }
    Place(fall.dest);
    fallWaypoints.RemoveAt(0);
    if (fallWaypoints.empty()) Land();
}

// Many land at once, and more soon after them.
static void SoundLanding()
{
    constexpr double kBetween = 0.2; // s
    static double s_last = -1;
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!puzzle || std::abs(Clock::Game() - s_last) < kBetween) return;
    s_last = Clock::Game();
    PlaySound(puzzle->GemsDropSound);
}

void PZGameBlockUI_R50::Land()
{
    velocity = 0;
    Bounce();
    SetupSprite(false);
    if (destinationReachedCallback) return destinationReachedCallback(this); // below the board
    SoundLanding();
}

// ---- Squash, shake, held

void PZGameBlockUI_R50::Push(float force)
{
    for (const Ref<ZQXSpring>& spring : {xSpring, ySpring})
        if (spring) spring->AddForce(force);
}

void PZGameBlockUI_R50::Bounce() { Push(200); }

void PZGameBlockUI_R50::SetHeld(bool held)
{
    m_heldForce = held ? 20 : 0;
    Switch(heldLight, held);
    SetupSprite(false);
}

void PZGameBlockUI_R50::CancelDrag(bool resetSprings)
{
    SetHeld(false);
    if (resetSprings) ResetSprings();
}

void PZGameBlockUI_R50::ResetSprings()
{
    for (const Ref<ZQXSpring>& spring : {xSpring, ySpring})
        if (spring) spring->Reset();
    shakeStartTime = -1;
}

void PZGameBlockUI_R50::Shake() { shakeStartTime = Clock::Game(); }

void PZGameBlockUI_R50::OnFrame()
{
    if (gridCell && (gridCell->IsHighlighted() || gridCell->IsFaded())) UpdateSpriteColor();

    constexpr float kUnseen = 0.01f;
    const float wider = xSpring ? xSpring->GetPosition() : 0, flatter = ySpring ? ySpring->GetPosition() : 0;
    Vector3 scale = origScale;
    if (std::abs(wider) > kUnseen) scale.x += wider * origScale.x * 0.1f;
    if (std::abs(flatter) > kUnseen) scale.y -= flatter * origScale.y * 0.05f;
    if (scale.x != currScale.x || scale.y != currScale.y) {
        GetTransform().SetLocalScale(scale);
        currScale = scale;
    }
    ShiftRoot();
}

// Pictures come more often than steps of physics: between two of them a gem is shown on its way. The same part of it shakes.
void PZGameBlockUI_R50::ShiftRoot()
{
    if (!translationRoot) return;
    const Vector2 place = GetTransform().GetLocalPosition();
    const double steps = Clock::Game() / Clock::kPhysicsStep;
    Vector2 shift;
    if (m_lastPlace != place) shift = (m_lastPlace - place) * (1 - float(steps - std::floor(steps)));
    if (shakeStartTime >= 0) {
        constexpr float kSeconds = 0.5f, kWidth = 10, kTimes = 3;
        const float part = float(Clock::Game() - shakeStartTime) / kSeconds;
        if (part <= 1) shift.x = std::sin(2 * float(M_PI) * kTimes * part) * kWidth * (1 - part);
        else shakeStartTime = -1;
    }
    if (shift == m_shift) return;
    m_shift = shift;
    translationRoot->GetTransform().SetLocalPosition(shift);
}

// ---- The turn of the board

void PZGameBlockUI_R50::FlipGem(int playerIndex)
{
    CancelFlipGem();
    if (GetObject().IsActive()) m_flip = StartRoutine(Flip(playerIndex));
}

void PZGameBlockUI_R50::CancelFlipGem()
{
    if (!m_flip) return;
    m_flip.Stop();
    GetTransform().SetLocalPosition(origPosBeforeFlipGem);
    GetTransform().SetLocalRotation({});
}

void PZGameBlockUI_R50::FaceTurnOf(int playerIndex)
{
    if (const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance())
        playerTurnColorScale = board->GetPlayerTurnColorScale(playerIndex);
    UpdateSpriteColor();
}

// It steps away from the board's middle, turns once around itself, and steps back; its back shows the other side's light.
Routine PZGameBlockUI_R50::Flip(int playerIndex)
{
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    if (ZQXLODManager::IsLowEndDevice() || !board) {
        FaceTurnOf(playerIndex);
        GetTransform().SetLocalRotation({});
        co_return;
    }
    constexpr float kWay = 5, kWaySpeed = 150, kTurnSpeed = 1500; // units, units and degrees a second
    origPosBeforeFlipGem = GetTransform().GetLocalPosition();
    const Vector3 outwards = (GetTransform().GetPosition() - board->GetTransform().GetPosition()).Normalized();
    const auto step = [&](float way) { GetTransform().SetLocalPosition(origPosBeforeFlipGem + outwards * way); };

    for (float way = 0; way < kWay; co_await NextFrame()) step(way = std::min(way + kWaySpeed * Clock::GameDelta(), kWay));
    float angle = 0;
    while (angle < 360) {
        angle += kTurnSpeed * Clock::GameDelta();
        if (angle >= 90 && angle - kTurnSpeed * Clock::GameDelta() < 90) {
            angle += 180;
            FaceTurnOf(playerIndex);
        }
        angle = std::min(angle, 360.0f);
        GetTransform().SetLocalEulerAngles({0, angle, 0});
        co_await NextFrame();
    }
    for (float way = kWay; way > 0; co_await NextFrame()) step(way = std::max(way - kWaySpeed * Clock::GameDelta(), 0.0f));
    GetTransform().SetLocalPosition(origPosBeforeFlipGem);
    GetTransform().SetLocalRotation({});
}

// ---- Its end

void PZGameBlockUI_R50::DestroyBlock(
    const GemMatchLogic_R50* match, int matchIndex, Callback<const Gem&> callback, DestroyType type, bool silent)
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const bool isReinforced = GetGemModifier() == GemModifier::Reinforced;
    const bool hasHitsLeft = gemModifier == GemModifier::SuperCountdown && scgBreakCount >= 2;
    if (isReinforced || hasHitsLeft) {
        if (isReinforced) {
            TakeModifier(GemModifier::None, false, false);
            ShowModifier();
        } else {
            --scgBreakCount;
            StartRoutine(SpawnSCGBreakVFX());
        }
        if (battle) battle->AddUserLootGemCount(*this);
        DestroySoon(rainbowShowUpFX);
        if (callback) callback(this);
        return;
    }

    isBeingDestroyed = true;
    if (const Ref<BattleHudAbilityEffectsController_R50> stamps = BattleHudAbilityEffectsController_R50::Instance())
        stamps->DestroyStampsOnBoard_R50(this);
    if (!silent) {
        FireTrap();
        if (battle) battle->OnDestroyBlock(*this, match, matchIndex);
    }
    if (gridCell && gridCell->block == this) gridCell->block = nullptr;
    if (const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance()) board->RemoveBlock(*this);
    DestroySoon(rainbowShowUpFX);
    if (callback) callback(this);
    DoDestroyBlock(silent);
}

void PZGameBlockUI_R50::DoDestroyBlock(bool silent)
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!puzzle || !puzzle->gemPoolManager) return silent ? DestroyNow(&GetObject()) : DestroySoon(&GetObject());
    ResetSprings();
    for (size_t i = 0; i < origColorsOfImagesToColorize.size(); ++i)
        if (imagesToColorize[i]) imagesToColorize[i]->SetColor(origColorsOfImagesToColorize[i]); // the next life begins with these
    Empty(submissionModifier);
    ClearSCGParams();
    DestroyGemModifierFX();
    RemoveIcon();
    puzzle->gemPoolManager->Despawn(this);
}

void PZGameBlockUI_R50::OnDestroyed()
{
    if (PZGameBoardUI_R50::HasInstance()) PZGameBoardUI_R50::Instance()->RemoveBlock(*this);
}
