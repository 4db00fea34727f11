#include "engine/core/Object.h"

#include <cassert>
#include <string>
#include <vector>

#include "engine/core/Reflect.h"

namespace engine {

namespace {
// Generations live apart from the objects, so that asking about a freed one never reads its memory.
struct ObjectSlots {
    std::vector<uint32_t> generations;
    std::vector<uint32_t> free;
};
ObjectSlots& Slots() {
    static ObjectSlots* slots = new ObjectSlots;  // outlives every static object
    return *slots;
}
}  // namespace

bool IsAlive(ObjectId id) { return id.generation != 0 && Slots().generations[id.slot] == id.generation; }

AbsentReference::AbsentReference(const char* type)
    : std::runtime_error(std::string("an absent reference was used (") + type + ")") {}

Object::Object() {
    ObjectSlots& slots = Slots();
    if (slots.free.empty()) {
        id.slot = uint32_t(slots.generations.size());
        slots.generations.push_back(1);
    } else {
        id.slot = slots.free.back();
        slots.free.pop_back();
    }
    id.generation = slots.generations[id.slot];
}

void Object::Retire() {
    if (!Alive()) return;
    ObjectSlots& slots = Slots();
    if (++slots.generations[id.slot] == 0) slots.generations[id.slot] = 1;
    slots.free.push_back(id.slot);
}

Object::~Object() { Retire(); }

std::string Object::Describe() const { return classInfo ? classInfo->shortName : "object"; }

}  // namespace engine
