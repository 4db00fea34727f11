#include "engine/render/GlModels.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/render/Renderer.h"

namespace engine {

MeshWorkers::MeshWorkers() {
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    for (unsigned i = 0; i < count; ++i) threads.emplace_back([this] { Work(); });
}

MeshWorkers::~MeshWorkers() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
        jobs.clear();
    }
    wake.notify_all();
    for (std::thread& thread : threads) thread.join();
}

void MeshWorkers::Run(std::function<void()> job) {
    {
        const std::lock_guard lock(mutex);
        jobs.push_back(std::move(job));
    }
    wake.notify_one();
}

void MeshWorkers::Work() {
    for (;;) {
        std::unique_lock lock(mutex);
        wake.wait(lock, [this] { return isEnding || !jobs.empty(); });
        if (isEnding) return;
        const std::function<void()> job = std::move(jobs.front());
        jobs.pop_front();
        lock.unlock();
        job();
    }
}

GlModels::~GlModels() { KeepOnly({}); }

void GlModels::KeepOnly(const Looks& looks) {
    std::erase_if(coated, [&](const auto& each) {
        const auto& [recipe, coat, detail] = each.first;
        if (looks.contains({recipe, coat})) return false;
        glDeleteBuffers(1, &each.second.colors);
        glDeleteVertexArrays(1, &each.second.model.vertexArray);
        return true;
    });
    std::set<std::pair<const Recipe*, Detail>> worn;
    for (const auto& [key, entry] : coated) worn.emplace(std::get<0>(key), std::get<2>(key));
    std::erase_if(meshes, [&](const auto& each) {
        if (worn.contains(each.first)) return false;
        glDeleteBuffers(1, &each.second.vertices);
        glDeleteBuffers(1, &each.second.triangles);
        return true;
    });
}

const GlModel* GlModels::Find(const Recipe& recipe, const ColorSet* coat, Detail detail, bool wait) {
    Coated& entry = coated[{&recipe, coat, detail}];
    if (entry.model.vertexArray) return &entry.model;
    Mesh& mesh = meshes[{&recipe, detail}];
    const auto start = [&](auto work) {
        auto task = std::make_shared<std::packaged_task<decltype(work())()>>(std::move(work));
        auto result = task->get_future().share();
        if (recipe.isLaid)  // built at once: it is quick, and a room must not appear without its floor
            (*task)();
        else
            workers.Run([task] { (*task)(); });
        return result;
    };
    if (!mesh.built.valid())
        mesh.built = start([&recipe, detail] {
            return std::shared_ptr<const ModelMesh>(std::make_shared<ModelMesh>(BuildModel(recipe, detail)));
        });
    // The colours wait for the mesh inside a worker. That cannot block for ever, because the mesh was queued first.
    if (!entry.built.valid()) {
        entry.built = start([&recipe, coat, shape = mesh.built] { return ColorModel(recipe, *shape.get(), coat); });
        entry.begun = Time::FrameCount();
        ++Renderer::counts.firstSeen;
    }
    const auto isBuilt = [&entry] {
        return Time::FollowsMachine() ? entry.built.wait_for(std::chrono::seconds(0)) == std::future_status::ready
                                      : entry.begun != Time::FrameCount();
    };
    if (!wait && !recipe.isLaid && !isBuilt()) return nullptr;

    const std::vector<VertexColor>& colors = entry.built.get();
    const ModelMesh& shape = *mesh.built.get();
    const auto upload = [](unsigned& buffer, GLenum kind, const auto& list) {
        glGenBuffers(1, &buffer);
        glBindBuffer(kind, buffer);
        glBufferData(kind, GLsizeiptr(list.size() * sizeof(list[0])), list.data(), GL_STATIC_DRAW);
    };
    glGenVertexArrays(1, &entry.model.vertexArray);
    glBindVertexArray(entry.model.vertexArray);
    if (!mesh.vertices) upload(mesh.vertices, GL_ARRAY_BUFFER, shape.vertices);
    if (!mesh.triangles) upload(mesh.triangles, GL_ELEMENT_ARRAY_BUFFER, shape.triangles);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.triangles);
    glBindBuffer(GL_ARRAY_BUFFER, mesh.vertices);
    const GLsizei stride = sizeof(ModelVertex);
    const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, stride, at(offsetof(ModelVertex, position)));
    glVertexAttribPointer(1, 3, GL_SHORT, GL_TRUE, stride, at(offsetof(ModelVertex, normal)));
    glVertexAttribIPointer(2, 2, GL_UNSIGNED_BYTE, stride, at(offsetof(ModelVertex, material)));
    glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, stride, at(offsetof(ModelVertex, nodes)));
    glVertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride, at(offsetof(ModelVertex, weights)));
    glVertexAttribPointer(5, 3, GL_SHORT, GL_TRUE, stride, at(offsetof(ModelVertex, sphere)));
    upload(entry.colors, GL_ARRAY_BUFFER, colors);
    glVertexAttribPointer(6, 4, GL_UNSIGNED_BYTE, GL_TRUE, 0, nullptr);
    for (GLuint i = 0; i < 7; ++i) glEnableVertexAttribArray(i);
    glBindVertexArray(0);
    entry.model.id = ++lastId;
    entry.model.solidCount = int(shape.solidCount);
    entry.model.allCount = int(shape.triangles.size());
    entry.model.boxes = &shape.boxes;
    entry.model.sheet = FindSheet(recipe);
    return &entry.model;
}

const GlModel* GlModels::FindBuilt(const Recipe& recipe, const ColorSet* coat) const {
    for (const Detail detail : {Detail::Near, Detail::Far, Detail::Farthest})
        if (const auto found = coated.find({&recipe, coat, detail});
            found != coated.end() && found->second.model.vertexArray)
            return &found->second.model;
    return nullptr;
}

}  // namespace engine
