// The game passes the player's id in the address.
const player = new URLSearchParams(location.search).get("tf_15294389771805");
if (player) document.getElementById("player").textContent = player;
