#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include <string>

class Any;
class Bundle;
class Routine;

// The place where a table's row holds a bundle that is downloaded when it is first needed.
class HeldBundle {
public:
    HeldBundle() = default;
    HeldBundle(const HeldBundle&) {} // the copy of a row loads its own
    ~HeldBundle() { Unload(); }      // the table has been unloaded

    using Done = Callback<const Ptr<Bundle>&, const Any&>;

    // Ends with the bundle in its place, or none when it could not be had, and hands it to `done` with the parameter.
    // Those who come while it loads wait for it. `place` holds the row meanwhile.
    static Routine Load(Ptr<HeldBundle> place, std::string name, bool retryOnError, Done done, Any parameter);
    void Set(Ptr<Bundle> bundle) { m_bundle = std::move(bundle); } // one that somebody has loaded already
    void Unload();                                                 // what was made from it stays
    const Ptr<Bundle>& Get() const;                                // none also when somebody else has closed it
    bool IsLoading() const { return m_loading; }

private:
    mutable Ptr<Bundle> m_bundle;
    bool m_loading = false;
};
