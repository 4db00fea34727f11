#pragma once
#include "engine/core/Reflect.h"

enum class SkeletonType { Default, Catnap };  // chooses animations and sizes
DESCRIBE_ENUM(SkeletonType, Default, Catnap)
enum class MeshType { Default, BigCat };  // decides where hats and collars sit
DESCRIBE_ENUM(MeshType, Default, BigCat)
enum class PetCapabilitiesType { None, Default, Subscribe };
DESCRIBE_ENUM(PetCapabilitiesType, None, Default, Subscribe)
enum class EntityType { Cat = 0, Catnap = 1 };  // who may walk to a point
DESCRIBE_ENUM(EntityType, Cat, Catnap)
