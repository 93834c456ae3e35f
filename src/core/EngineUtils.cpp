/*
 * Helpers that make and mark scene objects, shake a transform, gather meshes and bounds, and turn
 * numbers, colours and times into texts or back. What outlasts a call is the counter behind unique
 * names and the list of debug primitives, which CreateDebugPrimitive fills and
 * ClearDebugPrimitives empties through ClearObjectList. ShakeRoutine runs over many frames and
 * picks its accessors from a table and its noise seeds with RandomPointInsideBounds. The number
 * formats each have their own thresholds and are not interchangeable.
 */
#include "core/EngineUtils.h"

#include "core/EngineExtensions.h"
#include "core/Language.h"
#include "core/ZQXAndroidPlugin.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Curve.h"
#include "engine/core/Hash.h"
#include "engine/core/Noise.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/physics/Collider.h"
#include "engine/render/LineRenderer.h"
#include "engine/system/Clock.h"

// ---- Objects

Ref<SceneObject> EngineUtils::InstantiateAsChild(
    const Ref<SceneObject>& source, const Ref<SceneObject>& parent, Vector3 localPosition, Quaternion localRotation)
{
    // Without a source an empty object named Child takes its place, so callers can use this to
    // make plain holders.
    const Ref<SceneObject> child = source ? Instantiate(source, parent) : &SceneObject::Make("Child", parent);
    child->GetTransform().SetLocalPosition(localPosition);
    child->GetTransform().SetLocalRotation(localRotation);
    return child;
}

Ref<SceneObject> EngineUtils::InstantiateWithUniqueID(const Ref<SceneObject>& source, std::string_view name)
{
    // One counter serves all names: "Coin" and then "Gem" give Coin_0 and Gem_1. The number tells
    // copies apart but does not count those of one name.
    static int s_uniqueId = 0;
    const Ref<SceneObject> copy = Instantiate(source);
    copy->SetName(Format("{0}_{1}", name, s_uniqueId++));
    return copy;
}

void EngineUtils::ClearObjectList(List<Ref<SceneObject>>& objects)
{
    // The caller's list is emptied before the first object is touched, so code that runs on
    // deactivation finds it empty and may add to it. Entries that are already gone are tolerated.
    // Deactivating takes an object out of play at once, while its destruction follows later.
    for (const Ref<SceneObject>& object : std::exchange(objects, {})) {
        if (object) object->SetActive(false);
        DestroySoon(object);
    }
}

void EngineUtils::SetLayerRecursive(SceneObject& top, int layer) { EngineExtensions::ChangeLayer(top, layer); }

Ref<SceneObject> EngineUtils::FindSceneObject(std::string_view name)
{
    const Ref<SceneObject> object = FindObject(name);
    if (!object) throw MissingReference(Format("no active object is called {0}", name));
    return object;
}

namespace {

// A getter and the setter that belongs to it. The table below is indexed by the enum's value, so a
// new property needs its row at the same place.
struct Shaken {
    Vector3 (Transform::*get)() const;
    void (Transform::*set)(Vector3);
};
// By TransformProperty.
constexpr Shaken kShaken[] = {
    {&Transform::GetPosition, &Transform::SetPosition},
    {&Transform::GetLocalPosition, &Transform::SetLocalPosition},
    {&Transform::GetEulerAngles, &Transform::SetEulerAngles},
    {&Transform::GetLocalEulerAngles, &Transform::SetLocalEulerAngles},
    {&Transform::GetLocalScale, &Transform::SetLocalScale},
};

}

Routine EngineUtils::ShakeRoutine(Ref<Transform> place, TransformProperty property, float strength, int frames, float velocity,
    bool allowNegative, Callback<Vector3> onShake)
{
    if (!place) co_return;
    const auto [get, set] = kShaken[size_t(property)];
    // Read once and used as the centre for every frame, so whatever others write to this property
    // during the shake is overwritten.
    const Vector3 rest = (*place.*get)();
    // Seeds lie between -1000 and 1000 on each axis, which keeps the three noise paths apart.
    // Their sign also decides the direction when negative shaking is allowed.
    const Vector3 seeds = RandomPointInsideBounds({.size = {2000, 2000, 2000}});
    float elapsed = 0;
    // Each axis keeps its direction for the whole shake.
    auto noise = [&](float seed) { return PerlinNoise(seed + elapsed, seed + elapsed) * (allowNegative && seed > 0 ? -1.0f : 1.0f); };

    // The strength fades in equal steps: 2 over 4 frames gives 2, 1.5, 1 and 0.5. Frames are
    // counted, not seconds, so a higher frame rate makes the shake shorter. The place is tested
    // again after each wait because it may have been destroyed meanwhile.
    for (int left = strength > 0 ? frames : 0; left > 0 && place; --left) {
        const Vector3 shaken = rest + Vector3(noise(seeds.x), noise(seeds.y), noise(seeds.z)) * (strength * float(left) / float(frames));
        // Velocity sets how fast the noise is walked through, not how far the transform moves.
        elapsed += Clock::GameDelta() * velocity;
        (*place.*set)(shaken);
        onShake(shaken);
        co_await NextFrame();
    }
    // Puts back the exact starting value, also when strength or frames were 0. A routine that is
    // stopped midway does not get here and leaves the last shaken value.
    if (place) (*place.*set)(rest);
}

// ---- Meshes and renderers

List<Ptr<Mesh>> EngineUtils::GetMeshes(const SceneObject& object, bool includeChildren)
{
    List<Ptr<Mesh>> meshes;
    // Filters without a mesh are skipped, so the list can be shorter than the number of filters.
    for (const Ref<MeshFilter>& filter : includeChildren ? object.GetComponentsBelow<MeshFilter>() : object.GetComponents<MeshFilter>())
        if (filter->GetSharedMesh()) meshes.Add(filter->GetMesh());
    return meshes;
}

Map<Ptr<Mesh>, List<Color>> EngineUtils::GetVerticeColors(const SceneObject& top)
{
    Map<Ptr<Mesh>, List<Color>> colors;
    // A mesh without colours gets one default colour per vertex, so each list in the map fits its
    // mesh.
    for (const Ptr<Mesh>& mesh : GetMeshes(top, true))
        colors.Set(mesh, mesh->colors.empty() ? CreatePopulatedArray(mesh->vertexCount, Color()) : mesh->colors);
    return colors;
}

void EngineUtils::SetVerticeColors(const List<Ptr<Mesh>>& meshes, const Color& color)
{
    for (const Ptr<Mesh>& mesh : meshes) SetVerticeColors(*mesh, color);
}

void EngineUtils::SetVerticeColors(const SceneObject& object, const Color& color, bool includeChildren)
{
    SetVerticeColors(GetMeshes(object, includeChildren), color);
}

void EngineUtils::SetSortingLayer(const SceneObject& object, std::string_view sortingLayer)
{
    // Touches the object's own renderer, which must exist; SetSortingLayerRecursive also reaches
    // those below and inactive ones.
    object.GetComponent<Renderer>()->SetSortingLayer(sortingLayer);
}

void EngineUtils::SetSortingLayerRecursive(const SceneObject& top, std::string_view sortingLayer)
{
    for (const Ref<Renderer>& renderer : top.GetComponentsBelow<Renderer>(Inactive::Include)) renderer->SetSortingLayer(sortingLayer);
}

template <class T, class BoundsOf>
static Bounds EncloseAll(const SceneObject& top, BoundsOf boundsOf)
{
    // Starts from the box of a real part, so the origin is not drawn into the total by an empty
    // box. At least one such component is therefore required. That part is enclosed again in the
    // loop, which changes nothing.
    Bounds total = std::invoke(boundsOf, *top.GetComponentBelow<T>());
    for (const Ref<T>& part : top.GetComponentsBelow<T>()) total.Enclose(std::invoke(boundsOf, *part));
    return total;
}

Bounds EngineUtils::CalculateTotalRenderBounds(const SceneObject& top) { return EncloseAll<Renderer>(top, &Renderer::GetBounds); }
Bounds EngineUtils::CalculateTotalColliderBounds(const SceneObject& top) { return EncloseAll<Collider>(top, &Collider::GetBounds); }
Bounds EngineUtils::CalculateTotalMeshBounds(const SceneObject& top)
{
    return EncloseAll<MeshFilter>(top, [](const MeshFilter& filter) { return filter.GetSharedMesh()->bounds; });
}

static List<Ref<SceneObject>> s_debugPrimitives;

static Ptr<Material> MakeDebugMaterial(const Color& color)
{
    const auto material = New<Material>("Debug", EngineUtils::GetShader("Transparent/VertexLit"));
    material->SetColor("_Color", color);
    // Emission carries the same colour, so the shape stays visible where no light falls.
    material->SetColor("_Emission", color);
    material->SetFloat("_Shininess", 0);
    return material;
}

Ref<SceneObject> EngineUtils::CreateDebugPrimitive(
    Mesh::Shape shape, std::string_view name, const Color& color, const Ref<SceneObject>& parent, Vector3 position, Vector3 scale)
{
    SceneObject& primitive = SceneObject::Make(name, parent);
    // Takes the parent's layer so that cameras which show the parent show the primitive as well.
    if (parent) primitive.SetLayer(parent->GetLayer());
    primitive.GetTransform().SetLocalPosition(position);
    primitive.GetTransform().SetLocalScale(scale);
    primitive.AddComponent<MeshFilter>().SetMesh(Mesh::Primitive(shape));
    primitive.AddComponent<MeshRenderer>().SetMaterial(MakeDebugMaterial(color));
    // Registers it for ClearDebugPrimitives.
    s_debugPrimitives.Add(primitive);
    return primitive;
}

void EngineUtils::ClearDebugPrimitives() { ClearObjectList(s_debugPrimitives); }

Ref<LineRenderer> EngineUtils::CreateLineRenderer(
    std::string_view name, const Color& color, List<Vector3> points, float width, std::string_view sortingLayer)
{
    // Lines are not entered in the list of debug primitives, so whoever asks for one has to
    // destroy it.
    LineRenderer& line = SceneObject::Make(name).AddComponent<LineRenderer>();
    line.SetMaterial(MakeDebugMaterial(color));
    line.SetPoints(std::move(points));
    line.SetWidth(width);
    line.SetSortingLayer(sortingLayer);
    return line;
}

// ---- Numbers and colours as texts

std::string EngineUtils::FormatTruncateLargeNum(double number)
{
    static constexpr std::string_view kUnits[] = {"!!NUM_ABBREV_THOUSAND", "!!NUM_ABBREV_MILLION", "!!NUM_ABBREV_BILLION"};
    // The thousands separators do the division: 1234567 becomes the groups 1, 234 and 567. A
    // single group, below a thousand, is returned as it is.
    const List<std::string> groups = Split(NumberText(number, "N0"), ',');
    if (groups.size() == 1) return groups[0];

    // At most three characters are shown from the first two groups: 1,234,567 gives 1.23 and
    // 12,345 gives 12.3. Digits beyond that are cut, not rounded.
    const size_t room = 3 - std::min<size_t>(groups[0].size(), 3); // a minus sign takes the place of a digit
    std::string decimals = groups[1].substr(0, room);
    // Trailing zeros go, and 1,000 loses all its decimals. For a text of zeros the search yields
    // npos, and npos + 1 is 0, so everything is erased.
    decimals.erase(decimals.find_last_not_of('0') + 1);
    // Two groups mean thousands and give place 0, three mean millions and give place 1.
    const size_t unit = groups.size() - 2;
    return Language::WriteNumber(groups[0] + (decimals.empty() ? "" : "." + decimals)) +
           (unit < std::size(kUnits) ? ZQXLocalization::Get(kUnits[unit]) : "");
}

std::string EngineUtils::FormatAmountToStringWithCommas(double amount, bool showDecimal, bool isCurrency)
{
    if (amount <= 0) return isCurrency ? "$0" : "Nil";
    const std::string sign = isCurrency ? "$" : "";
    // From a million on there are two decimals whatever showDecimal says: 1500000 becomes "1.50
    // M".
    if (amount >= 1e6) return sign + NumberText(amount / 1e6, "N2") + " M";
    return sign + NumberText(amount, showDecimal ? "N2" : "N0");
}

template <class Real>
static std::string FormatResourceAmount(Real amount)
{
    constexpr Real kMillion = 1e6, kBillion = 1e9;
    if (amount <= 0) return "Nil";
    // Smaller amounts are written plainly, and 2500000 becomes "2.50 M". The int overload comes
    // here as a float, which still holds every whole number below a million exactly.
    if (amount < kMillion) return NumberText(amount);
    return amount < kBillion ? NumberText(amount / kMillion, "N2") + " M" : NumberText(amount / kBillion, "N2") + " B";
}

std::string EngineUtils::FormatResourceAmountToString(int amount) { return FormatResourceAmount(float(amount)); }
std::string EngineUtils::FormatResourceAmountToString(double amount) { return FormatResourceAmount(amount); }

Color EngineUtils::ColorFromHex(std::string_view hex)
{
    // Whole pairs only, at most four: an odd last digit and anything after the eighth are ignored.
    const size_t pairs = std::min<size_t>(hex.size() / 2, 4);
    std::string channels = FromHex(hex.substr(0, pairs * 2));
    // Missing channels become 255, so "FF7F00" is opaque.
    channels.resize(4, '\xFF');
    return Color::FromBytes(uint8_t(channels[0]), uint8_t(channels[1]), uint8_t(channels[2]), uint8_t(channels[3]));
}

Color EngineUtils::ColorFromZQXString(std::string_view text)
{
    if (text.empty()) return {0, 0, 0, 1};
    // Brackets are optional: "[255,128,0]" and "255,128,0" give the same colour. Alpha also counts
    // up to 255 and is 1 when left out; numbers after the fourth are ignored.
    const List<std::string> numbers = Split(ReplaceAll(ReplaceAll(text, "[", ""), "]", ""), ',');
    if (numbers.size() < 3) throw FormatError(Format("the colour {0} lacks a channel", text));
    auto channel = [&](size_t place) { return place < numbers.size() ? ParseNumber<float>(numbers[place]) / 255 : 1; };
    return {channel(0), channel(1), channel(2), channel(3)};
}

// ---- Time

double EngineUtils::GetCurrentTimeStamp() { return (DateTime::UtcNow() - DateTime::FromUnix(0)).TotalSeconds(); }
DateTime EngineUtils::UnixTimeStampToDateTime(double unixTimeStamp) { return DateTime::FromUnix(0).AddSeconds(unixTimeStamp).ToLocal(); }
int64_t EngineUtils::DateTimeToUnixTimeStamp(const DateTime& localTime)
{
    // Whole seconds; a fraction is cut off.
    return (localTime - DateTime::FromUnix(0).ToLocal()).Ticks() / Duration::kSecond;
}

std::string EngineUtils::FormatSecondsToHMS(int64_t seconds)
{
    if (seconds < 1) return "";
    // Hours, minutes and seconds wrap at the next larger unit, while days grow without limit:
    // 90061 gives "1d 1h 1m 1s".
    const std::pair<int64_t, char> parts[] = {
        {seconds / 86400, 'd'}, {seconds / 3600 % 24, 'h'}, {seconds / 60 % 60, 'm'}, {seconds % 60, 's'}};
    std::string text;
    for (const auto& [count, unit] : parts) {
        // Parts that are 0 are left out, also between others, so 3605 reads "1h 5s".
        if (count) text += (text.empty() ? "" : " ") + std::to_string(count) + unit;
    }
    return text;
}

// ---- Small sums

float EngineUtils::RoundToDecimalPlaces(float value, int digits)
{
    const float factor = std::pow(10.0f, float(digits));
    // Halves go to the even neighbour: 0.125 to two digits is 12.5, then 12, then 0.12, whereas
    // 0.375 becomes 0.38.
    return float(RoundHalfEven(value * factor)) / factor;
}

// The nearest multiple of the step, which must not be 0: step 5 takes 12 to 10 and 13 to 15.
float EngineUtils::Snap(float step, float value) { return float(RoundHalfEven(value / step)) * step; }

bool EngineUtils::InRange(float range, Vector3 position, Vector3 target)
{
    const Vector3 way = target - position;
    // Compares squares to spare the root. The edge counts as inside: an offset of 3 and 4 is in
    // range 5.
    return way.Dot(way) <= range * range;
}

float EngineUtils::CalculateTimeOverDistance(const List<Vector3>& path, float speed)
{
    float time = 0;
    // Adds up the legs between neighbours, so a path with fewer than two points takes no time.
    for (size_t i = 1; i < path.size(); ++i) time += CalculateTimeOverDistance(path[i - 1], path[i], speed);
    return time;
}

Vector3 EngineUtils::QuadraticCurveLerp(Vector3 from, Vector3 towards, Vector3 to, float t)
{
    const float rest = 1 - t;
    // The weights add up to 1; at t = 0.5 they are 0.25, 0.5 and 0.25. The curve starts at from
    // and ends at to, but is only drawn in the direction of towards.
    return from * (rest * rest) + towards * (2 * rest * t) + to * (t * t);
}

Vector3 EngineUtils::RandomPointInsideBounds(const Bounds& bounds)
{
    const Vector3 min = bounds.Min(), max = bounds.Max();
    return {Random::Between(min.x, max.x), Random::Between(min.y, max.y), Random::Between(min.z, max.z)};
}

// Rises from 0 to 1 at half the duration and falls back: for 2 seconds the peak is at 1.
Curve EngineUtils::CreateAnimationBellCurve(float duration) { return Curve(List<Curve::Key>{{0, 0}, {duration / 2, 1}, {duration, 0}}); }

bool EngineUtils::IsAndroidOrIPhonePlatform() { return ZQXAndroidPlugin::UtilPluginReady(); }
