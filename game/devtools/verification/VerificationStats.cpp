#include "game/devtools/verification/VerificationStats.h"

#include "engine/render/Probe.h"
#include "game/devtools/verification/Memory.h"

namespace solvane {

void ProfilingSamplerGetter::Initialize() {
    if (!Probe::CanRecord()) return log::Warning("この環境ではGPU Recordに対応していません");
    allSampler = Probe::All();
    for (const Probe* probe : allSampler)
        probe->SetRecording(true);
}

void ProfilingSamplerGetter::Release() {
    for (const Probe* probe : allSampler)
        probe->SetRecording(false);
}

void VerificationStats::OnFrame() {
    const Memory memory = Memory::Now();
    std::string text = fmt::format("----- Stats -----\nfps:{:.1f}\nsys memory:{}\n",
                                   1 / Time::UnscaledDelta(), Megabytes(memory.system));
    text += fmt::format("total mem:{} used mem:{} unused mem:{}\n", Megabytes(memory.reserved),
                        Megabytes(memory.allocated), Megabytes(memory.unused));
    for (const Probe* probe : getter.allSampler)
        if (probe->SampleCount() > 0)
            text += fmt::format("{}:{:.4f}\n", std::string_view(probe->name).substr(0, 10),
                                probe->Milliseconds());
    text_mesh->text = text;
}

}
