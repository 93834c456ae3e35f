#pragma once
#include "engine/core/DateTime.h"
#include "engine/scene/Instantiate.h"

// What screens do to objects and lists all the time.
class EngineExtensions {
public:
    // A copy below the parent, placed and scaled there as the template is, and turned as the parent is. Slow devices draw it
    // with the fast shader.
    static Ref<SceneObject> InstantiateAsChild(const Ref<SceneObject>& parent, const Ref<SceneObject>& source);
    template <class T>
        requires std::is_base_of_v<Component, T>
    static Ref<T> InstantiateAsChild(const Ref<SceneObject>& parent, const Ref<T>& source)
    {
        const Ref<T> copy = Instantiate(source, *parent);
        if (copy) FitToParent(copy->GetObject());
        return copy;
    }
    // For a source that is known only as an Object. The copy stays turned in the world as the source is, and the copy of a
    // component keeps its shader.
    template <std::same_as<Object> T>
    static Ref<T> InstantiateAsChild(const Ref<SceneObject>& parent, const Ref<T>& source)
    {
        return CopyAnyObject(parent, source, Rotation::OfSource);
    }

    // The same below a transform. Here every copy is turned as the parent is, and the copy of a transform brings the fast shader
    // to its parent and siblings too.
    static Ref<SceneObject> InstantiateAsChild(const Transform& parent, const Ref<SceneObject>& source);
    static Ref<Transform> InstantiateAsChild(const Transform& parent, const Ref<Transform>& source);
    template <class T>
    static Ref<T> InstantiateAsChild(const Transform& parent, const Ref<T>& source)
    {
        if constexpr (std::same_as<T, Object>) return CopyAnyObject(ObjectOf(parent), source, Rotation::OfParent);
        else return InstantiateAsChild(ObjectOf(parent), source);
    }

    static void DestroyAllChildren(const SceneObject& parent); // they are no longer its children when this returns
    static void ChangeLayer(SceneObject& object, int layer);   // with all below it
    static Ref<SceneObject> FindInChildren(SceneObject& top, std::string_view name) { return FindBelow(top, name); }

    static void SetLocalPositionX(Transform& place, float value);
    static void SetLocalPositionY(Transform& place, float value);
    static void SetLocalPositionZ(Transform& place, float value);
    static void AddLocalPositionX(Transform& place, float value);
    static void AddLocalPositionY(Transform& place, float value);
    static void AddLocalPositionZ(Transform& place, float value);
    static void SetLocalScaleX(Transform& place, float value);
    static void SetLocalScaleY(Transform& place, float value);
    static void SetLocalScaleZ(Transform& place, float value);

    // This frame's step towards the target, never past it. The sign of a rate does not matter.
    static float TickTowards(float value, float target, float perSecond) { return TickTowards(value, target, perSecond, perSecond); }
    static float TickTowards(float value, float target, float perSecondUp, float perSecondDown);
    static std::string ToHexString(const Color& color); // "FF7F00"

    // Since 1970 by the clock reading, without a change of zone; a negative count wraps.
    static uint32_t UnixTimestamp(const DateTime& dateTime) { return uint32_t(dateTime.ToUnix()); }
    static int64_t UnixTimestampMilliseconds(const DateTime& dateTime) { return dateTime.ToUnixMilliseconds(); }

    // ---- Lists. Find and IndexOf are operations of List itself.

    template <class T, class Predicate>
    static List<T> FindAll(const List<T>& list, Predicate matches)
    {
        List<T> found;
        for (const T& element : list)
            if (matches(element)) found.Add(element);
        return found;
    }
    template <class T, class Predicate>
    static List<int> FindIndexes(const List<T>& list, Predicate matches)
    {
        List<int> found;
        for (size_t i = 0; i < list.size(); ++i)
            if (matches(list[i])) found.Add(int(i));
        return found;
    }
    // Answers how long the list is then.
    template <class T>
    static int AddRangeExt(List<T>& list, const List<T>& more)
    {
        list.AddAll(more);
        return list.Count();
    }
    // Appends what the list does not hold yet.
    template <class T>
    static void UnionWith(List<T>& list, const List<T>& more)
    {
        for (const T& element : more)
            if (!list.Contains(element)) list.Add(element);
    }

private:
    enum class Rotation { OfParent, OfSource };
    static void FitToParent(SceneObject& copy);
    static Ref<Object> CopyAnyObject(const Ref<SceneObject>& parent, const Ref<Object>& source, Rotation rotation);
    static Ref<SceneObject> ObjectOf(const Transform& place);
};
