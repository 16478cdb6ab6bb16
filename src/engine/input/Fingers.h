#pragma once
#include "engine/core/Event.h"
#include "engine/maths/Maths.h"

// Tells what each finger does on the screen, over the interface or not (see Pointer::IsOverUI). Fingers count from 0;
// the mouse's left button is finger 0.
namespace Engine::Fingers {

Event<int, Vector2>& Down();                // position
Event<int, Vector2, float>& Up();           // position, seconds held
Event<int, Vector2, Vector2>& DragBegin();  // position, start
Event<int, Vector2, Vector2>& DragMove();   // position, movement since the last event
Event<int, Vector2>& DragEnd();             // position
Event<int, Vector2, float>& Stationary();   // position, seconds rested; every frame

// As if a finger had done it; the listeners have run when the call returns.
void RaiseDown(int finger, Vector2 position);                      // for tests
void RaiseUp(int finger, Vector2 position, float held);            // spare
void RaiseDragBegin(int finger, Vector2 position, Vector2 start);  // spare
void RaiseDragMove(int finger, Vector2 position, Vector2 delta);   // spare
void RaiseDragEnd(int finger, Vector2 position);                   // spare
void RaiseStationary(int finger, Vector2 position, float rested);  // spare

}  // namespace Engine::Fingers
