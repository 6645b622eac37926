/*
 * Takes the memory of Motion objects from the FrameMemory pool and returns it there.
 */
#include "platform/time/Motion.h"

#include "platform/time/FrameMemory.h"

namespace Vantor::Platform {

void* Motion::operator new(size_t size) { return FrameMemory::Take(size); }

void Motion::operator delete(void* memory) { FrameMemory::GiveBack(memory); }

} // namespace Vantor::Platform
