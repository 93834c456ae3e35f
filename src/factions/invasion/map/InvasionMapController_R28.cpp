#include "factions/invasion/map/InvasionMapController_R28.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/InputLock.h"
#include "data/MiscParams.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/map/InvasionMapCityController_R28.h"
#include "factions/invasion/map/InvasionZoneController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kMapLayer = 23;
static constexpr Vector2 kMapSize{56, 90};

DESCRIBE(InvasionMapController_R28)
{
    TEMPLATE("Prefabs/Invasion/Map");
    FIELDS(invasionCamera, MapBG, Team1, Team2, Team3, TeamNeutral, prb_City, objMask, Prb_InvasionZone, Root_InvasionZone)
    FIELDS(CloudRoot, CloudTopLeft, CloudRootLow, CloudTopLeftLow, InvasionMap_Show, InvasionMap_Hide)
}

void InvasionMapController_R28::OnCreated() { s_instance = this; }
void InvasionMapController_R28::OnDestroyed()
{
    if (s_instance.get() == this) s_instance = nullptr;
}

// ---- What is on it

void InvasionMapController_R28::Populate()
{
    ZQXResourceManager::LoadOnDemandLooseTextureResourceToRawImage("UI/R28/" + MiscParams::Instance().InvasionMapODL, MapBG);
    ShowFog();
    InitCity();
    InitZone();
    EngineExtensions::ChangeLayer(GetObject(), kMapLayer);
    ResetMapState();
    PlayTween(InvasionMap_Show);
}

void InvasionMapController_R28::ShowFog()
{
    enum MapType { OneTeam = 1, NoThirdTeam, NoSecondTeam };
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const InvasionMapData_R28& map = *PlayerInfoScript::Instance()->invasionMapData_R28;
    MapType type = OneTeam;
    bool isMirrored = false;
    if (phase == InvasionPhase::Battling || phase == InvasionPhase::End) {
        const bool isTeamMissing = map.ListTeamPosition.Contains("");
        if (!isTeamMissing) {
            Switch(objMask, false);
            return ShowClouds(false, false);
        }
        const Ptr<InvasionTeamData_R28> second = map.ListInvasionTeamData_R28.Get(2);
        isMirrored = second && second->TeamId.empty();
        type = isMirrored ? NoSecondTeam : NoThirdTeam;
    } else if (phase == InvasionPhase::MatchMaking) {
        return; // as it was
    }
    Switch(objMask, true);
    objMask->GetComponent<Image>()->SetSprite(SharedSpritesHolder_R28::Instance()->GetMask(type));
    ShowClouds(true, type == OneTeam);
    for (const Ref<SceneObject>& clouds : {CloudRoot, CloudRootLow})
        clouds->GetTransform().SetLocalScale({isMirrored ? -1.0f : 1.0f, 1, 1});
}

void InvasionMapController_R28::ShowClouds(bool on, bool topLeft)
{
    const bool isWeak = ZQXLODManager::IsLowEndDevice() || !ZQXLODManager::IsHDDevice();
    Switch(CloudRoot, on && !isWeak);
    Switch(CloudRootLow, on && isWeak);
    Switch(isWeak ? CloudTopLeftLow : CloudTopLeft, topLeft);
}

void InvasionMapController_R28::InitCity()
{
    int position = 1;
    for (const List<Ref<SceneObject>>* places : {&Team1, &Team2, &Team3, &TeamNeutral}) {
        for (int index = 0; index < places->Count(); ++index) {
            const Ref<InvasionMapCityController_R28> city =
                Instantiate(prb_City, (*places)[size_t(index)])->GetComponent<InvasionMapCityController_R28>();
            city->Populate(position, index);
            if (!city->HasCity()) continue;
            const std::string id = city->invasionElementData_R28->ElementID();
            if (!allCities.Contains(id)) allCities.Set(id, city);
        }
        ++position;
    }
}

void InvasionMapController_R28::InitZone()
{
    for (const Ptr<InvasionZoneData_R28>& zone : InvasionZoneDataManager_R28::Instance().GetDatabase())
        if (zone->GroupZone) Instantiate(Prb_InvasionZone, Root_InvasionZone)->GetComponent<InvasionZoneController_R28>()->Populate(zone);
}

// ---- Fingers

void InvasionMapController_R28::OnFrame()
{
    if (!m_moving && !m_zooming) TakeInput();
    KeepWithinBounds();
    const float size = invasionCamera->GetOrthographicSize();
    for (const auto& [id, city] : allCities) city->ShowInfoFor(size, showsNames);
}
void InvasionMapController_R28::OnDisabled()
{
    m_finger.reset();
    if (FactionInvasionManager_R28::HasInstance()) FactionInvasionManager_R28::Instance()->isDrag = false;
}

void InvasionMapController_R28::TakeInput()
{
    const List<Touch>& touches = Input::Touches();
    if (touches.empty() || !isMovable || InputLock::IsLocked()) {
        m_finger.reset();
        FactionInvasionManager_R28::Instance()->isDrag = false;
    } else if (touches.size() == 2) {
        m_finger.reset(); // what it grips next is new
        Pinch();
    } else if (touches.size() == 1) {
        Drag(touches[0].position);
    }
    constexpr float kWheelStep = 2;
    if (const float turned = isMovable ? Input::Wheel().y : 0) SetZoom(invasionCamera->GetOrthographicSize() - turned * kWheelStep);
}

void InvasionMapController_R28::Pinch()
{
    constexpr float kUnitsPerPixel = 0.05f;
    const Touch &a = Input::Touches()[0], &b = Input::Touches()[1];
    const float before = Distance(a.position - a.delta, b.position - b.delta), now = Distance(a.position, b.position);
    SetZoom(invasionCamera->GetOrthographicSize() + (before - now) * kUnitsPerPixel);
}

// The ground stays below the finger. One that only trembles is a tap.
void InvasionMapController_R28::Drag(Vector2 finger)
{
    constexpr float kTrembling = 0.012f; // of the screen's height
    bool& isDrag = FactionInvasionManager_R28::Instance()->isDrag;
    const float height = invasionCamera->GetPixelRect().height;
    if (!m_finger) m_finger = finger;
    const Vector2 way = finger - *m_finger;
    if (!isDrag && way.Length() < kTrembling * height) return;
    m_finger = finger;
    if (!std::exchange(isDrag, true)) return; // it has got hold of the ground here
    const float unitsPerPixel = 2 * invasionCamera->GetOrthographicSize() / height;
    Transform& camera = invasionCamera->GetTransform();
    camera.SetPosition(camera.GetPosition() - Vector3(way.x, way.y, 0) * unitsPerPixel);
}

void InvasionMapController_R28::SetZoom(float size) { invasionCamera->SetOrthographicSize(std::clamp(size, kClosest, kFarthest)); }

// The view never leaves the sea. Where it is larger than that, it stays in the middle.
void InvasionMapController_R28::KeepWithinBounds()
{
    const float size = invasionCamera->GetOrthographicSize();
    const float x = std::max(0.0f, kMapSize.x / 2 - 0.56f * size);
    const float down = std::max(0.0f, kMapSize.y / 4 - size), up = std::max(0.0f, kMapSize.y / 3 - size);
    Transform& camera = invasionCamera->GetTransform();
    const Vector3 place = camera.GetPosition();
    camera.SetPosition({std::clamp(place.x, -x, x), std::clamp(place.y, -down, up), place.z});
}

// ---- By itself

void InvasionMapController_R28::MoveCamera(std::optional<Vector3> place, float size)
{
    constexpr float kSeconds = 0.3f;
    m_moving.Stop();
    m_zooming.Stop();
    m_zooming = Tween::CameraSize(invasionCamera, size, kSeconds);
    if (place) m_moving = Tween::Position(invasionCamera, *place, kSeconds);
}

void InvasionMapController_R28::OnSelectCity(Vector3 place)
{
    constexpr float kAboveCity = 3.5f; // there is room for what can be done with it below
    if (!m_zooming) prevOrthorZoom = invasionCamera->GetOrthographicSize();
    MoveCamera(Vector3(place.x, place.y + kAboveCity, invasionCamera->GetTransform().GetPosition().z), kClosest);
}
void InvasionMapController_R28::OnDeselectCity() { MoveCamera({}, prevOrthorZoom); }
void InvasionMapController_R28::ResetViewToBase()
{
    MoveCamera(invasionCamera->GetObject().GetParent()->GetTransform().ToWorld(BasePlace()), kBaseSize);
}
void InvasionMapController_R28::ResetMapState()
{
    m_moving.Stop();
    m_zooming.Stop();
    invasionCamera->SetOrthographicSize(kBaseSize);
    invasionCamera->GetTransform().SetLocalPosition(BasePlace());
    KeepWithinBounds();
}
bool InvasionMapController_R28::IsAtBaseSize() const { return std::abs(invasionCamera->GetOrthographicSize() - kBaseSize) < 0.01f; }

// The player's own land, or the middle of the map.
Vector3 InvasionMapController_R28::BasePlace() const
{
    const bool isPreparing = FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation;
    return {0, isPreparing ? -640.0f : 0.0f, invasionCamera->GetTransform().GetLocalPosition().z};
}
