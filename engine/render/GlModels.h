#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <thread>
#include <tuple>
#include <vector>

#include "engine/render/Cover.h"

namespace engine {

/// A few threads that build meshes while the game goes on.
class MeshWorkers {
public:
    MeshWorkers();
    ~MeshWorkers();
    void Run(std::function<void()> job);

private:
    void Work();
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::function<void()>> jobs;
    bool isEnding = false;
    std::vector<std::thread> threads;
};

/// A model in a coat on the graphics card.
struct GlModel {
    unsigned vertexArray = 0;
    int id = 0;                        // in the order of first use, which repeats from run to run
    int solidCount = 0, allCount = 0;  // indices; the see-through triangles are the last ones
    const std::vector<NodeBox>* boxes = nullptr;
    const Sheet* sheet = nullptr;  // set for walls and floors
};

/// The models on the graphics card. Shapes and skins are built once per recipe, colours once per coat.
class GlModels {
public:
    ~GlModels();
    /// Null while the mesh is still being built; with `wait` it is built before this returns.
    const GlModel* Find(const Recipe& recipe, const ColorSet* coat, Detail detail, bool wait);
    /// The finest mesh of the model that is built already; null when there is none.
    const GlModel* FindBuilt(const Recipe& recipe, const ColorSet* coat) const;
    using Looks = std::set<std::pair<const Recipe*, const ColorSet*>>;
    /// Deletes all other models. They are built again when they are next asked for.
    void KeepOnly(const Looks& looks);

private:
    struct Mesh {
        std::shared_future<std::shared_ptr<const ModelMesh>> built;
        unsigned vertices = 0, triangles = 0;  // buffers
    };
    struct Coated {
        std::shared_future<std::vector<VertexColor>> built;
        int64_t begun = 0;    // in which frame
        unsigned colors = 0;  // a buffer
        GlModel model;
    };
    int lastId = 0;
    std::map<std::pair<const Recipe*, Detail>, Mesh> meshes;
    std::map<std::tuple<const Recipe*, const ColorSet*, Detail>, Coated> coated;
    MeshWorkers workers;  // the last member, so that it is destroyed first: the threads use the members above
};

}  // namespace engine
