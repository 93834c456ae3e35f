#include "app/assets/ZQXOBBDownloader.h"

#include "core/ZQXCSUtils.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/NativeLayer.h"

DESCRIBE(ZQXOBBDownloader) {}

// A desktop has no store that ships expansion files.
static const bool s_standIn = NativeLayer::On(ZQXOBBDownloader::kStoreClass, "*", [](const ValueList&) { return Value(); });

static Value AskStore(std::string_view method, const ValueList& arguments = {})
{
    return NativeLayer::Call(ZQXOBBDownloader::kStoreClass, method, arguments);
}

Routine ZQXOBBDownloader::WaitForFile(DoneCallback done)
{
    std::string error;
    if (ZQXCSUtils::GetManifestKeyBool("support_obb")) {
        const Value folder = AskStore("GetExpansionFilePath");
        const auto isThere = [folder] { return AskStore("GetMainOBBPath", {folder}).IsText(); };
        if (!folder.IsText()) {
            error = "External storage is not available!";
        } else if (!isThere()) {
            AskStore("FetchOBB");
            while (!isThere()) co_await Seconds(0.5);
        }
    }
    done(error.empty(), error);
    DestroySelf();
}

void ZQXOBBDownloader::DestroySelf() { DestroySoon(&GetObject()); }
