#include "engine/core/ClassInfo.h"
#include "engine/core/Guard.h"
#include <unordered_map>

namespace {
// "ToastController::Config" is known as "Config".
std::string_view WithoutScope(std::string_view name) { return name.substr(name.rfind(':') + 1); }

std::vector<const ClassInfo& (*)()>& Entries()
{
    static std::vector<const ClassInfo& (*)()> entries;
    return entries;
}

struct Register {
    std::vector<const ClassInfo*> all;
    std::unordered_map<std::string_view, const ClassInfo*> byName;
    Register()
    {
        all.reserve(Entries().size());
        for (auto entry : Entries()) {
            all.push_back(&entry());
            byName.emplace(all.back()->Name(), all.back());
        }
    }
};
const Register& Classes()
{
    static const Register classes;
    return classes;
}
}

const ClassInfo& Object::TheClass()
{
    static const ClassInfo info("Object", [](ClassAbout&) {});
    return info;
}

ClassEntry::ClassEntry(const ClassInfo& (*theClass)()) { Entries().push_back(theClass); }

struct ClassDescription {
    std::vector<FieldInfo> fields;
    std::vector<OperationInfo> operations;
    std::vector<void (*)(void* self)> held;
    std::vector<std::string_view> scenes, templates;
    std::string_view look;
    Lasting lasting = Lasting::WithScene;
    int order = 0;
};

ClassInfo::ClassInfo(std::string_view name, void (*describe)(ClassAbout&)) : m_name(WithoutScope(name)), m_describe(describe) {}

const ClassDescription& ClassInfo::Described() const
{
    if (!m_description) {
        m_description = new ClassDescription; // lives as long as the program
        ClassAbout about(*m_description);
        m_describe(about);
    }
    return *m_description;
}

std::span<const FieldInfo> ClassInfo::Fields() const { return Described().fields; }
std::span<const OperationInfo> ClassInfo::Operations() const { return Described().operations; }
std::span<const std::string_view> ClassInfo::Templates() const { return Described().templates; }
bool ClassInfo::IsPartOfScenes() const { return !Described().scenes.empty(); }
bool ClassInfo::LastsThroughLoads() const { return Described().lasting == Lasting::ThroughLoads; }
std::string_view ClassInfo::Look() const { return Described().look; }
int ClassInfo::Order() const { return Described().order; }
std::shared_ptr<void> ClassInfo::MakeRecord() const { return m_makeRecord(); }

const ClassInfo* ClassInfo::Find(std::string_view name)
{
    auto found = Classes().byName.find(WithoutScope(name));
    return found == Classes().byName.end() ? nullptr : found->second;
}
std::span<const ClassInfo* const> ClassInfo::All() { return Classes().all; }

bool ClassInfo::StandsIn(std::string_view scene) const
{
    const auto& scenes = Described().scenes;
    return std::find(scenes.begin(), scenes.end(), scene) != scenes.end();
}

bool ClassInfo::Is(const ClassInfo& other) const
{
    for (const ClassInfo* info = this; info; info = info->Base())
        if (info == &other) return true;
    return false;
}

template <class Info>
static const Info* FindIn(
    const ClassInfo* info, std::span<const Info> (ClassInfo::*list)() const, std::string_view name, const ClassInfo** owner)
{
    for (; info; info = info->Base()) {
        for (const Info& item : (info->*list)()) {
            if (item.name != name) continue;
            if (owner) *owner = info;
            return &item;
        }
    }
    return nullptr;
}
const FieldInfo* ClassInfo::FindField(std::string_view name, const ClassInfo** owner) const
{
    return FindIn(this, &ClassInfo::Fields, name, owner);
}
const OperationInfo* ClassInfo::FindOperation(std::string_view name, const ClassInfo** owner) const
{
    return FindIn(this, &ClassInfo::Operations, name, owner);
}

bool ClassInfo::Call(Object& object, std::string_view operation, const Any& argument) const
{
    const ClassInfo* owner = nullptr;
    const OperationInfo* found = FindOperation(operation, &owner);
    if (found) found->call(owner->Cast(&object), argument);
    return found != nullptr;
}

void ClassInfo::ReleaseHeld(Object& object) const
{
    for (const ClassInfo* info = this; info && !info->IsRecord(); info = info->Base())
        for (auto empty : info->Described().held) Guarded("release of held fields", [&] { empty(info->Cast(&object)); });
}

FieldInfo& ClassAbout::Field(std::string_view name, ptrdiff_t offset, const FieldType& type)
{
    // FIELD(x).Size(6) after FIELDS(x) speaks of the same field.
    for (FieldInfo& field : m_description.fields)
        if (field.name == name) return field;
    return m_description.fields.emplace_back(FieldInfo{name, offset, &type});
}

OperationInfo& ClassAbout::Operation(std::string_view name, void (*call)(void*, const Any&), const FieldType* argument)
{
    for (OperationInfo& operation : m_description.operations)
        if (operation.name == name) return operation;
    return m_description.operations.emplace_back(OperationInfo{name, call, argument});
}

void ClassAbout::Holds(void (*empty)(void*)) { m_description.held.push_back(empty); }
void ClassAbout::Templates(std::initializer_list<std::string_view> paths) { m_description.templates = paths; }
void ClassAbout::Look(std::string_view widget) { m_description.look = widget; }
void ClassAbout::Order(int order) { m_description.order = order; }

void ClassAbout::Scene(std::string_view name, Lasting lasting)
{
    m_description.scenes.push_back(name);
    m_description.lasting = lasting;
}
