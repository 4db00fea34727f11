#pragma once
#include "engine/Prelude.h"

namespace Game::Scripts {

/// Something for which the loading of the next scene must wait.
class IReady {
public:
    virtual ~IReady() = default;
    virtual bool IsReady() const = 0;
};

/// Ready when everything on its list is. The next scene is shown only then.
class ReadyController final : public Component, public IReady {
public:
    bool IsReady() const override;

    std::vector<Ref<IReady>> iReadyObjects;
    FIELDS(iReadyObjects)
};

}  // namespace Game::Scripts

using Game::Scripts::IReady;
using Game::Scripts::ReadyController;
