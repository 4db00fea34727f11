#include "engine/render/CardClock.h"

#include <epoxy/gl.h>

namespace engine {

void CardClock::Delete() {
    if (queries[0]) glDeleteQueries(SLOTS, queries.data());
}

void CardClock::Begin() {
    if (!queries[0]) glGenQueries(SLOTS, queries.data());
    isRunning = begun - taken < SLOTS;  // else all queries still wait for the card: this frame is not measured
    if (isRunning) glBeginQuery(GL_TIME_ELAPSED, queries[size_t(begun % SLOTS)]);
}

void CardClock::End() {
    if (!isRunning) return;
    glEndQuery(GL_TIME_ELAPSED);
    ++begun;
}

bool CardClock::TakeOne(float& milliseconds) {
    if (taken == begun) return false;
    const GLuint query = queries[size_t(taken % SLOTS)];
    GLint isThere = 0;
    glGetQueryObjectiv(query, GL_QUERY_RESULT_AVAILABLE, &isThere);
    if (!isThere) return false;
    GLuint64 nanoseconds = 0;
    glGetQueryObjectui64v(query, GL_QUERY_RESULT, &nanoseconds);
    milliseconds = float(double(nanoseconds) / 1e6);
    ++taken;
    return true;
}

}  // namespace engine
