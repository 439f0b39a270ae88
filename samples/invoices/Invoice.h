#pragma once

#include "samples/writer/Form.h"

namespace sample {

Form invoiceForm(); // with its lines in a row scroll
Form quoteForm();   // the same lines in an extension scroll, where one can be put in between

} // namespace sample
