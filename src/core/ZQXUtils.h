#pragma once
#include "engine/core/Task.h"

class Camera;
class Transform;
struct Vector3;

// Layers and cameras, the names of assets for slow devices, and the clean-up of memory.
class ZQXUtils {
public:
    static void SetLayerRecursive(const Ref<SceneObject>& top, int layer); // of one that may be gone
    // The first that sees the layer, or none.
    static Ref<Camera> FindCameraForLayer(int layer);
    static Ref<Camera> FindCameraForLayer(int layer, const List<Ref<Camera>>& cameras);
    static Vector3 GetScale(const Transform& place); // its own times those of all above it

    // "low_name" with `lowRes`; else, with `checkMHD`, "mhirez_name" unless the device is a fast one.
    static std::string GetTemplateName(std::string_view name, bool lowRes, bool checkMHD);
    static std::string GetTemplateName(std::string_view name); // low on a slow device
    // The same for the last part of a path.
    static std::string FixPathForLowRes(std::string_view path, bool lowRes, bool checkMHD);
    static std::string FixPathForLowRes(std::string_view path, bool checkMHD);

    // In bytes, as the server states it without sending the file; nothing when it does not.
    static Task<std::optional<int64_t>> GetWebFileSize(std::string url);

    // Lets go of the assets that nobody holds, once start-up is complete and every 10 s at most.
    static void ClearMem();
    static bool IsClearingMem();
    // Grows the heap in one go, so that it need not grow bit by bit during play. Works once.
    static Routine DoPreAllocateMemorySpace();
};
