#pragma once
#include "store/screen/StoreRowData.h"

// Rows of the store in a popup: a little smaller, and without what only the store tells.
struct PopupRow {
    struct Options {
        float scale = 0.9f;
        bool hidesTimer = false, hidesLimitCount = false;
    };
    // None without a template for that kind of row.
    static Ref<SceneObject> Add(
        const Ref<SceneObject>& parent, const Ptr<StoreRowData>& row, const StoreOfferCallback& process, const Options& options);
};
