/*
 * Rebuilds a text each frame from the process's memory, the last frame's duration and the GPU
 * timers. The timers are set to record when the component starts, and stopped when it is removed.
 */
#include "game/devtools/verification/VerificationStats.h"

#include "engine/render/GpuTimer.h"
#include "game/devtools/verification/Memory.h"

namespace solvane {

void ProfilingSamplerGetter::Initialize() {
    // Leaves `allSampler` empty, so that the loops over it do nothing.
    if (!GpuTimer::CanRecord()) return log::Warning("この環境ではGPU Recordに対応していません");
    allSampler = GpuTimer::All();
    for (const GpuTimer* timer : allSampler)
        timer->SetRecording(true);
}

void ProfilingSamplerGetter::Release() {
    for (const GpuTimer* timer : allSampler)
        timer->SetRecording(false);
}

void VerificationStats::OnFrame() {
    const Memory memory = Memory::Now();
    // Unscaled time keeps the rate independent of the game's speed: a frame of 0.02 seconds gives
    // fps:50.0.
    std::string text = fmt::format("----- Stats -----\nfps:{:.1f}\nsys memory:{}\n",
                                   1 / Time::UnscaledDelta(), Megabytes(memory.system));
    text += fmt::format("total mem:{} used mem:{} unused mem:{}\n", Megabytes(memory.reserved),
                        Megabytes(memory.allocated), Megabytes(memory.unused));
    // Timers without a sample are left out, and names are cut to 10 bytes.
    for (const GpuTimer* timer : getter.allSampler)
        if (timer->SampleCount() > 0)
            text += fmt::format("{}:{:.4f}\n", std::string_view(timer->name).substr(0, 10),
                                timer->Milliseconds());
    text_mesh->text = text;
}

}
