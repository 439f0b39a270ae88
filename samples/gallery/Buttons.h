#pragma once

#include "samples/writer/Form.h"

namespace sample {

// Notes, with a button for each thing that buttons do on their own.
Form buttonForm();
// A form that a button opens with the text of the note. It hands its own text back.
Form replyForm();

} // namespace sample
