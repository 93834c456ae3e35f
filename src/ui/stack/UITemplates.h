#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"
#include "engine/scene/SceneObject.h"

// Templates of screens and widgets by the short names that the game knows them by: "frontEnd_store" is Prefabs/frontEnd_store.
// Other files, and titles that never change, stand in Prefabs/prefabs_ui.json.
class UITemplates {
public:
    static void Initialize(const List<std::string>& files);
    static void Read(const Value& entries);
    static void Register(const std::string& shortName, const std::string& path, const std::string& title = {});
    static void UpdatePathsByGates(); // another template where a feature gate says so
    static void Reset();

    static Ref<SceneObject> GetPrefab(const std::string& shortName);
    template <class T>
    static Ref<T> GetPrefabComponent(const std::string& shortName)
    {
        Ref<SceneObject> prefab = GetPrefab(shortName);
        return prefab ? prefab->GetComponent<T>() : nullptr;
    }
    // The component that the parent already holds below it, or that of a new copy.
    template <class T>
    static Ref<T> CreateInstance(const Ref<SceneObject>& parent, const std::string& shortName, bool createNewInstance = false)
    {
        if (!parent) return nullptr;
        if (!createNewInstance)
            if (Ref<T> found = parent->GetComponentBelow<T>()) return found;
        Ref<SceneObject> made = MakeBelow(parent, shortName);
        return made ? made->GetComponent<T>() : nullptr;
    }
    template <class T>
    static List<Ref<T>> GetAllPrefabsByType()
    {
        List<Ref<T>> all;
        for (const auto& [name, prefab] : LoadedTemplates)
            if (Ref<T> found = prefab ? prefab->GetComponent<T>() : nullptr) all.Add(found);
        return all;
    }
    static std::string GetTitle(const std::string& shortName) { return Titles.Get(shortName); }

    static Routine PreloadPrefab(std::string shortName);
    static bool IsPreloaded(const std::string& shortName) { return bool(LoadedTemplates.Get(shortName)); }
    static void RemovePrefab(const std::string& shortName) { LoadedTemplates.Remove(shortName); }
    static void RemoveAllPrefabs() { LoadedTemplates.clear(); }

private:
    static Ref<SceneObject> MakeBelow(const Ref<SceneObject>& parent, const std::string& shortName);

    static inline Map<std::string, std::string> Paths;
    static inline Map<std::string, Ref<SceneObject>> LoadedTemplates; // an empty one is being loaded
    static inline Map<std::string, std::string> Titles;
    static inline Map<std::string, Value> Gates;
};
