// MapCylinderController: the ground turns to a quest, and what the player hears and sees of it.
#include "campaign/MapCylinderController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/map/MapCylinderSkyScript.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

// ---- Turning

RoutineHandle MapCylinderController::StartCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, float seconds)
{
    return node ? SetCylinderMoveAnimation(node, node->GetTransform().GetPosition(), seconds) : nullptr;
}

RoutineHandle MapCylinderController::StartCylinderMoveAnimation(std::string_view questId, float seconds)
{
    return StartCylinderMoveAnimation(GetQuestNode(questId), seconds);
}

RoutineHandle MapCylinderController::SetCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, Vector3 target, float seconds)
{
    return TurnToNode(node, std::max(AngleOf(target), 0.0f), node->IsBoss(), seconds);
}

void MapCylinderController::OnTurned(Component& node)
{
    if (!currentFightCard && !isTicketedEventR46) return;
    static_cast<MapCylinderNodeScript&>(node).OnClickQuestNode(/*isAutoSelecting=*/true, /*shouldRotateCylinder=*/false);
}

void MapCylinderController::StopTurning()
{
    if (!currentFightCard && !isTicketedEventR46) TurningMap::StopTurning(); // there the quest panel follows the turn
}

PortraitShowStatus MapCylinderController::IsQuestNodeVisible(const MapCylinderNodeScript& node) const
{
    return VisibilityOf(node.GetTransform().GetPosition());
}

// ---- Sounds

void MapCylinderController::PlayLineLoopSound(bool on)
{
    const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance();
    if (!player || !LineLoopSound) return;
    on ? player->PlayLoopSound(LineLoopSound) : player->StopLoopSound(LineLoopSound);
}

// ---- Colours

void MapCylinderController::FixShaders()
{
    FixShader(BaseLineMaterial);
    FixShader(WalkLineMaterial);
}

// What comes from a bundle keeps that bundle's shaders.
void MapCylinderController::FixShader(const Ptr<Material>& material)
{
    if (!material || !material->GetShader()) return;
    if (const Ptr<Shader> shader = Shader::Find(material->GetShader()->GetName())) material->SetShader(shader);
}

void MapCylinderController::TintObjects(SceneObject& object, const Color& color, const Color& sprite)
{
    for (const Ref<Renderer>& renderer : object.GetComponentsBelow<Renderer>(Inactive::Include)) {
        if (const Ref<SpriteRenderer> picture = As<SpriteRenderer>(renderer)) picture->SetColor(sprite);
        for (const Ptr<Material>& material : renderer->GetMaterials()) {
            if (material->HasProperty("_TintColor")) material->SetColor("_TintColor", color);
            if (material->HasProperty("_SpecColor")) material->SetColor("_SpecColor", SpecColor(color));
        }
    }
}

Routine MapCylinderController::TintMapObjectsCo(Color primary1, Color primary2, Color secondary1, Color secondary2)
{
    co_await NextFrame();
    TintMapObjects(primary1, primary2, secondary1, secondary2);
}

void MapCylinderController::TintMapObjects(const Color& primary1, const Color& primary2, const Color& secondary1, const Color&)
{
    const Ref<MapCylinderSkyScript> sky = GetComponentBelow<MapCylinderSkyScript>();
    const struct {
        Ref<SceneObject> object;
        const Color &color, &sprite;
    } parts[] = {
        {FindBelow(GetObject(), "BG_Cylinder_Streets"), primary1, secondary1},
        {FindBelow(GetObject(), "Map_Cylinder_Inner"), primary2, secondary1},
        {sky ? sky->SkyPlane : nullptr, primary2, secondary1},
        {sky ? sky->SkyMoonPlane : nullptr, secondary1, secondary1},
        {sky ? sky->SkyLineObject : nullptr, primary1, secondary1},
    };
    for (const Ref<SceneObject>& building : tintableObjects)
        if (building) TintObjects(*building, primary1, secondary1);
    for (const auto& part : parts)
        if (part.object) TintObjects(*part.object, part.color, part.sprite);
    RefreshMapVisualForAll(false);
}

// ---- A chapter begins anew

RoutineHandle MapCylinderController::PlayResetChapter() { return StartRoutine(ResetChapterRoutine()); }

bool MapCylinderController::IsAnimPLaying(const Ref<Animator>& animator, std::string_view state)
{
    if (!animator || (!state.empty() && !animator->IsInState(state))) return false;
    return animator->GetNormalizedTime() <= 1 || animator->IsInTransition();
}

Routine MapCylinderController::ResetChapterRoutine()
{
    if (!resetAnimPanel || !inOutPanelAnim || !flareAnim) co_return;
    co_await Seconds(1);
    resetAnimPanel->SetActive(true);
    inOutPanelAnim->SetTrigger("in");
    flareAnim->SetTrigger("flare");
    PlaySound(SoundResetChapter);
    co_await NextFrame();
    co_await Until([this] { return !IsAnimPLaying(inOutPanelAnim); });
    Switch(goForceOutBtn, true);
    co_await Until([this] { return isForceOut || !IsAnimPLaying(flareAnim); });
    isForceOut = false;
    inOutPanelAnim->SetTrigger("out");
    co_await NextFrame();
    co_await Until([this] { return !IsAnimPLaying(inOutPanelAnim); });
    resetAnimPanel->SetActive(false);
    Switch(goForceOutBtn, false);
}
