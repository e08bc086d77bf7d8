// The game tells who opens the page.
const player = new URLSearchParams(location.search).get("tf_15294389771805");
if (player) document.getElementById("player").textContent = player;
