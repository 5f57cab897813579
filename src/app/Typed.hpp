#pragma once

#include "app/Show.hpp"

class Servers;

// Hands that do what somebody types, one order on each line of the standard input, until it ends. Without a display
// that is how to try something in the running game:
//
//   tap WORD           a button, by its name or text; `Hands` tells what else
//   twice WORD         the same, by a hasty finger
//   touch X Y          a place, in pixels from the lower left corner; with another X Y the finger moves there
//   hold X Y X Y       the same, but the finger stays down until `release`
//   move X Y           there it goes on to another place
//   release DEGREES    a drawn ball, when the arrow passes the middle, at most so far off
//   second X Y         another finger goes down there meanwhile, until `second` alone
//   what X Y           what a touch there would reach, with all above it
//   write TEXT         into the field that was tapped
//   back               the device's back key
//   wait SECONDS       by the game's clock; the time for a shot or a hole runs by the one on the wall, so without a
//                      display a player who does nothing loses his turn after 400 seconds, not 40
//   play SECONDS       the same, and takes each shot that is due meanwhile
//   play RESULT        takes them until the game is in this scene
//   play putt          until the ball lies on the green and it is the player's turn
//   play flight        until the own ball is in the air
//   strength 0.4       from now on `play` swings and putts with so much of the power that it needs, and loses
//   play hole          until the hole is over
//   cup                puts the own ball beside the cup, for a rare score; with X Z so many metres from it
//   picture NAME       into the folder of --pictures
//   film SECONDS       from now on a picture each time so many have passed, whatever happens; 0 ends that
//   text               what can be read on the screen
//   home               closes what is open, and goes back to where the game begins
//   turn 1280x720      gives the screen another shape
//   faults             what is wrong with the screen; see ScreenFaults
//   shapes NAME        both, with a picture, for phones and tablets, upright and wide; the game stands still meanwhile
//   language German    from now on
//   match MODE TOUR    looks for one, by their numbers, from home
//   until GAME         waits for the scene of this name; `until turn` for the player's own shot,
//                      `until room` for the match being made, `until flight` for the own ball in the air,
//                      `until /tmp/go` for a file, so that two players begin together
//   die                ends the game as if the device had gone out
//   cut                the line to the battle server breaks
//   offline            the device finds no network, until `online`; the servers of this machine go on answering
//   away SECONDS       the player looks at another app meanwhile, and this one stands still
//   silence common 6   the next six answers of the common server, or with "game" of the game server, get lost
//   late SECONDS       every answer of the common and the game server takes so much longer from now on; that is by the
//                      clock on the wall, and without a display the game runs about ten times as fast
//   watch              tells from now on, of each flight that is shown, in how many of 100 frames the ball and ground
//                      are seen, and which cameras lost them
//   press WORDS        presses everything on the screen to which taps on these words lead from home, and tells what was
//                      heard and whether it sparked; `press here` stays where the game is
//   frames             how long they took since the last time; on the clock, so with a display
//   heard              which sounds were played since the last time, where there is no speaker
//   asked              what the game server was asked for since the last time, also by the rival
//   state              whose shot is seen, and what still waits to be dealt with
//
// False when an order couldn't be carried out.
bool FollowOrders(Show& show, Servers* servers);
