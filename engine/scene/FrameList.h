#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

// The behaviours whose OnFrame or OnLateFrame is called in every frame, in the order in which they were
// created.
class FrameList {
public:
    void Add(Behaviour& behaviour);
    void QueueOnStart(Behaviour& behaviour);
    void MarkRetired() { hasRetired_ = true; }

    void CallOnStart();
    void RunFrame();
    void RunLateFrame();
    // Removes destroyed behaviours from the lists, before their memory is freed.
    void Sweep();

private:
    template <class Call> static void Run(std::vector<Behaviour*>& list, Call call);
    std::vector<Behaviour*> frame_;
    std::vector<Behaviour*> lateFrame_;
    std::vector<Behaviour*> starting_;
    bool hasRetired_ = false;
};

FrameList& GetFrameList();

}
