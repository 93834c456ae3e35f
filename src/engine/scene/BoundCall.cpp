#include "engine/scene/BoundCall.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Value.h"
#include "engine/scene/FieldReader.h"
#include "engine/scene/SceneObject.h"

DESCRIBE(BoundCall) { FIELDS(target, operation, argument, enabled) }

void BoundArgument::ReadField(const Value& from, FieldReader&)
{
    switch (from.GetKind()) {
    case Value::Kind::Null: value = {}; break;
    case Value::Kind::Bool: value = from.Bool(); break;
    case Value::Kind::Text: value = from.Text(); break;
    default: value = from.To<double>(); break;
    }
}

void BoundCall::ReadField(const Value& from, FieldReader& reader)
{
    reader.ReadFields(TheClass(), this, from);
    if (Ref<SceneObject> object = As<SceneObject>(target))
        for (Component* component : object->ComponentsInPlace())
            if (component->GetClass().FindOperation(operation)) target = component;
    if (target && !target->GetClass().FindOperation(operation))
        throw TemplateError(std::string(target->GetClass().Name()) + " has no operation '" + operation + "'");
}

void BoundCall::Run(const Any& given) const
{
    if (!enabled || !target) return;
    const OperationInfo* info = target->GetClass().FindOperation(operation);
    if (!info) {
        LogError("No operation " + operation + " in " + std::string(target->GetClass().Name()));
        return;
    }
    Any passed = argument.value ? argument.value : given;
    // Members of enumerations are written by name.
    if (const std::string* name = passed.Try<std::string>(); name && info->argument && info->argument->enumeration) {
        passed = ParseEnum(*info->argument->enumeration(), *name, EnumText::OrDigits).value_or(0);
    }
    Guarded(operation, [&] { target->GetClass().Call(*target, operation, passed); });
}

void RunAll(const List<BoundCall>& calls, const Any& given)
{
    for (const BoundCall& call : List<BoundCall>(calls)) call.Run(given); // a call may change the list
}
