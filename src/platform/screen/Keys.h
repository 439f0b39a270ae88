#pragma once

namespace plat {

// A dialog or a screen that the back key closes.
class BackKeyTaker
{
public:
    virtual void backKeyPressed() = 0;
    virtual void returnKeyPressed() {} // takes what is marked

protected:
    ~BackKeyTaker() = default;
};

// The keys that type no letter. Each acts on what lies in front, and on nothing else.
void pressBackKey();   // says no to an alert; else it first ends an edit
void pressReturnKey(); // confirms an alert or a dialog, but chooses no answer to a question
void pressNextKey();   // told as "nextKey"; an edit that it leaves alone goes on in the next text box of the same view

} // namespace plat
