#pragma once
#include "engine/Prelude.h"

namespace Game::Scripts {

/// Something that the next scene has to wait for.
class IReady {
public:
    virtual ~IReady() = default;
    virtual bool IsReady() const = 0;
};

/// The gate of a scene load: ready when all on its list are.
class ReadyController final : public Component, public IReady {
public:
    bool IsReady() const override;

    std::vector<Ref<IReady>> iReadyObjects;
    FIELDS(iReadyObjects)
};

}  // namespace Game::Scripts

using Game::Scripts::IReady;
using Game::Scripts::ReadyController;
