#pragma once

#include "samples/writer/Form.h"

// The pictures of the book about bees. Each function adds one to the page and answers its key.
namespace sample::beebook {

enum Season { Spring, Summer, Autumn, Winter };

int drawSeason(Form &page, int season); // the hive under its tree, 3 wide to 2 high
int drawBee(Form &page);                // square, like all below
int drawFlyingBee(Form &page);          // a GIF for the colour of the paper
int drawFlower(Form &page);
int drawLadybird(Form &page);
int drawButterfly(Form &page);

} // namespace sample::beebook
