#pragma once
#include "engine/core/Post.h"

#include <type_traits>

// Like Bind, for outside services that call back on a thread of their own: the operation then runs in the next frame.
// On the main thread it runs at once.
template <class C, class... A>
Callback<A...> BindToMainThread(C* owner, void (C::*operation)(A...))
{
    const Callback<A...> call = Bind(owner, operation);
    return [call](A... arguments) {
        if (IsMainThread()) call(arguments...);
        else Post([call, ... copies = std::decay_t<A>(arguments)] { call(copies...); });
    };
}
