#pragma once
#include "engine/core/Bounds.h"
#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/render/Renderer.h"

class Curve;
class LineRenderer;

// Helpers around objects, meshes, numbers and colours.
class EngineUtils {
public:
    // ---- Objects. Searches below one include itself and what is inactive.

    // Without a template the child is an empty object.
    static Ref<SceneObject> InstantiateAsChild(
        const Ref<SceneObject>& source, const Ref<SceneObject>& parent, Vector3 localPosition = {}, Quaternion localRotation = {});
    template <class T>
    static Ref<T> InstantiateAsChild(
        const Ref<SceneObject>& source, const Ref<SceneObject>& parent, Vector3 localPosition = {}, Quaternion localRotation = {})
    {
        return InstantiateAsChild(source, parent, localPosition, localRotation)->GetComponent<T>();
    }
    static Ref<SceneObject> InstantiateWithUniqueID(const Ref<SceneObject>& source, std::string_view name); // "name_7"
    static void ClearObjectList(List<Ref<SceneObject>>& objects);                                           // destroys them
    static void SetLayerRecursive(SceneObject& top, int layer);

    static Ref<SceneObject> FindChildRecursive(SceneObject& top, std::string_view name) { return FindBelow(top, name); }
    template <class T>
    static Ref<T> FindChildRecursive(SceneObject& top, std::string_view name)
    {
        const Ref<SceneObject> child = FindBelow(top, name);
        return child ? child->GetComponent<T>() : nullptr;
    }
    static List<Ref<SceneObject>> FindChildrenContains(SceneObject& top, std::string_view part) { return FindNamesBelow(top, part); }
    static List<Ref<SceneObject>> FindChildrenWithTag(SceneObject& top, std::string_view tag) { return FindTagsBelow(top, tag); }
    // An active one that must be there: both throw MissingReference.
    static Ref<SceneObject> FindSceneObject(std::string_view name);
    template <class T>
    static Ref<T> FindSceneObject(std::string_view name, bool includeChildren = false)
    {
        const Ref<SceneObject> object = FindSceneObject(name);
        const Ref<T> component = includeChildren ? object->GetComponentBelow<T>() : object->GetComponent<T>();
        if (!component) throw MissingReference(Format("the object {0} has no {1}", name, ClassOf<T>().Name()));
        return component;
    }

    // Jitters a property of the object for so many frames, ever less, and then puts it back. Rotations are Euler angles.
    // `velocity` is how fast the jitter changes; without `allowNegative` it only adds.
    ENUM_IN_CLASS(TransformProperty, WORLD_POSITION = 0, LOCAL_POSITION, WORLD_ROTATION, LOCAL_ROTATION, LOCAL_SCALE)
    static Routine ShakeRoutine(Ref<Transform> place, TransformProperty property, float strength, int frames, float velocity,
        bool allowNegative, Callback<Vector3> onShake = nullptr);

    // ---- Meshes and renderers

    static Ptr<Shader> GetShader(std::string_view name) { return Shader::Find(name); }
    static List<Ptr<Mesh>> GetMeshes(const SceneObject& object, bool includeChildren); // its own copies of them
    static Map<Ptr<Mesh>, List<Color>> GetVerticeColors(const SceneObject& top);       // white where a mesh has none
    static void SetVerticeColors(Mesh& mesh, List<Color> colors) { mesh.colors = std::move(colors); }
    static void SetVerticeColors(Mesh& mesh, const Color& color) { mesh.colors.assign(size_t(mesh.vertexCount), color); }
    static void SetVerticeColors(const List<Ptr<Mesh>>& meshes, const Color& color);
    static void SetVerticeColors(const SceneObject& object, const Color& color, bool includeChildren);
    static void SetSortingLayer(const SceneObject& object, std::string_view sortingLayer);
    static void SetSortingLayerRecursive(const SceneObject& top, std::string_view sortingLayer);

    // The box around all that are active at or below the object; throws MissingReference when there is none.
    static Bounds CalculateTotalRenderBounds(const SceneObject& top);
    static Bounds CalculateTotalColliderBounds(const SceneObject& top);
    static Bounds CalculateTotalMeshBounds(const SceneObject& top); // each in its own space

    // Shapes for a developer who wants to see a place or a way.
    static Ref<SceneObject> CreateDebugPrimitive(
        Mesh::Shape shape, std::string_view name, const Color& color, const Ref<SceneObject>& parent, Vector3 position, Vector3 scale);
    static void ClearDebugPrimitives();
    static Ref<LineRenderer> CreateLineRenderer(
        std::string_view name, const Color& color, List<Vector3> points, float width, std::string_view sortingLayer);

    // ---- Numbers and colours as texts

    static std::string FormatTruncateLargeNum(double number); // three digits at most, never rounded up: "1.25K", "123M"
    static std::string FormatAmountToStringWithCommas(double amount, bool showDecimal = false, bool isCurrency = false); // "$1,250"
    static std::string FormatResourceAmountToString(int amount); // "Nil", "1250", "1.25 M"
    static std::string FormatResourceAmountToString(double amount);
    // Both throw FormatError.
    static Color ColorFromHex(std::string_view hex);        // "FF8000", "FF800080"; channels that it lacks are full
    static Color ColorFromZQXString(std::string_view text); // "[255,128,0]", with or without alpha; black when empty

    // ---- Time

    static double GetCurrentTimeStamp();                           // of the device, in seconds since 1970
    static DateTime UnixTimeStampToDateTime(double unixTimeStamp); // device-local
    static int64_t DateTimeToUnixTimeStamp(const DateTime& localTime);
    static std::string FormatSecondsToHMS(int64_t seconds); // "1d 2h 3m 4s", empty below a second

    // ---- Small sums

    static float GetNormalizedValue(float value, float min, float max) { return (value - min) / (max - min); }
    static float GetUnnormalizedValue(float share, float min, float max) { return (max - min) * share + min; }
    static float Lerp(float from, float to, float share) { return share > 1 ? to : ::Lerp(from, to, share); }
    // Halves go to the even neighbour.
    static float RoundToDecimalPlaces(float value, int digits);
    static float Snap(float step, float value);
    static bool IsBetween(float value, float min, float max) { return min <= value && value <= max; }
    static bool IsBetween(int value, int min, int max) { return min <= value && value <= max; }
    static bool InRange(float range, Vector3 position, Vector3 target);
    static bool PointIsInsideSphere(Vector3 point, Vector3 center, float radius) { return InRange(radius, center, point); }
    static float CalculateTimeOverDistance(Vector3 from, Vector3 to, float speed) { return Distance(from, to) / speed; }
    static float CalculateTimeOverDistance(const List<Vector3>& path, float speed);
    static Vector3 CalculateMidpoint(Vector3 a, Vector3 b) { return (a + b) / 2; }
    static Vector3 QuadraticCurveLerp(Vector3 from, Vector3 towards, Vector3 to, float t);
    static Vector3 ClosestPointOnBounds(Vector3 position, const Bounds& bounds) { return bounds.Closest(position); }
    static Vector3 RandomPointInsideBounds(const Bounds& bounds);
    static Curve CreateAnimationBellCurve(float duration); // from 0 up to 1 and back
    static bool IsAndroidOrIPhonePlatform();

    // ---- Lists; the texts are for a person who looks for a fault: the name, then a line for each element.

    template <class T>
    static List<T> CreatePopulatedArray(int length, const T& value)
    {
        return List<T>(size_t(length), value);
    }
    template <class Elements>
    static std::string ListToString(const Elements& list, std::string_view name)
    {
        std::string text = Format("{0}:\n", name);
        int index = 0;
        for (const auto& element : list) text += Format("[{0}] {1}\n", index++, element);
        return text;
    }
    template <class Elements>
    static std::string ArrayToString(const Elements& array, std::string_view name)
    {
        return ListToString(array, name);
    }
    template <class Elements>
    static std::string CollectionToString(const Elements& collection, std::string_view name)
    {
        std::string text = Format("{0}:\n", name);
        for (const auto& element : collection) text += Format("[{0}]\n", element);
        return text;
    }
    template <class Dictionary>
    static std::string DictionaryToString(const Dictionary& dictionary, std::string_view name)
    {
        std::string text = Format("{0}:\n", name);
        for (const auto& [key, value] : dictionary) text += "{ " + Format("{0}, {1}", key, value) + " }\n";
        return text;
    }
};
