#pragma once

// The names that most headers of the game need; the full types are in the files of these names.
class Any;
class ClassInfo;
class Component;
class Object;
class SceneObject;
class Shared;
class Value;
template <class T>
class List;
template <class K, class V>
class Map;
template <class T>
class Ptr;
template <class T>
class Ref;
template <class R, class... A>
class Function;
template <class... A>
class Event;
template <class... A>
class Completion;
template <class... A>
using Callback = Function<void, A...>;
